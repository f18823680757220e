using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>Somebody stands in front of the house and says a line. A touch shows the rest of it, the next one goes on.</summary>
public sealed class UITutorialDialog : Element
{
    const float Letter = 0.05f, Pause = 0.1f, Foot = 1860, Choice = 96, Gap = 16, Left = 330, Wide = 714, Middle = 212, ShowsEach = 1.6f;

    readonly UIAgentInfo _agent = new UIAgentInfo().Around(Place.Bottom);
    readonly Element _dialog = new();
    readonly Dusk _dusk = new();
    readonly Onward _waitForNext = new Onward().Sized(60, 60);
    readonly Element _select = new Element().Fill();
    readonly Round _skip;
    /// <summary>What the hand shows of the answers.</summary>
    Element? _shown;
    /// <summary>Who stands in his shop has stepped forward to speak.</summary>
    Fixture? keeper;
    Speech? words;
    float written;
    bool asks;
    int length, answers;
    Action? skips;
    Action<int>? _callback;
    CfgTutorial? _cfgTutorial;

    public UITutorialDialog()
    {
        this.Fill().TakesTouch = true;
        foreach (var part in new Element[] { _dusk, _agent, _dialog, _waitForNext, _select, _skip = new Round("signs/skip", () => skips?.Invoke()) { Name = "skip-lines" }.Sized(72, 72) }) Add(part);
        Active = false;
    }

    /// <param name="up">So much higher than usual he stands.</param>
    /// <param name="skip">Passes this line and those that follow.</param>
    /// <param name="done">Less than 0 when it has been read, otherwise the place of the answer.</param>
    public void Show(CfgTutorial row, float up, Action? skip, Action<int> done)
    {
        (_cfgTutorial, _callback, skips, written, asks, _shown) = (row, done, skip, 0, false, null);
        var who = SpeakerOf(row);
        // Whoever says several things stays where he is.
        if (who?.Name != _agent.Who?.Name || !Active) Enter(who);
        (keeper = GameRenderManager.Instance.CurrentArea?.All<Fixture>().FirstOrDefault(f => row.roleID != "" && f.Thing.skin == row.roleID))?.Active = false;
        _agent.Position.Y = Foot - up;
        _dialog.Refill(words = new Speech(GameTexts.ToColoredString(GameTexts.GetPatternText(row.Content, row.roleID)),
            who?.Name ?? "")
        { FontSize = Ink.Strong + 2, Plate = who?.Plate ?? 0, NameColour = who?.NameColour ?? 0 });
        words.Size = new(Wide, 0);
        words.At(Left, Foot - up - Math.Max(220, words.Height) - 40);
        words.Height = Math.Max(220, words.Height);
        (words.Characters, length) = (0, row.Content.Count(c => c is not ('[' or ']')));
        _waitForNext.At(Left + Wide - 78, words.Position.Y + words.Height - 78);
        _skip.At(Left + Wide - 72, words.Position.Y - 92);
        (_waitForNext.Active, _skip.Active) = (false, skip != null && !row.Selectable);
        _select.Refill();
        _dusk.Active = row.hide == 0;
        Active = true;
    }

    /// <summary>There is a way past what is being said.</summary>
    public bool Skips => Active && _skip.Active;

    public void Clear()
    {
        (Active, _callback, _shown) = (false, null, null);
        keeper?.Active = true;
        keeper = null;
        _select.Refill();
    }

    /// <summary>A clerk may be told by his place; when the player has not got so many, whoever spoke before goes on.</summary>
    Portrait? SpeakerOf(CfgTutorial row) => row.roleType switch
    {
        < 0 => null,
        0 => Portrait.Of(AgentType.NPC, CfgNPC.Kitten),
        1 when int.TryParse(row.roleID, out int place) =>
            GameManager.selfGame.Apartment._clerks.Values.ElementAtOrDefault(place - 1) is { } clerk ? Portrait.Of(AgentType.Clerk, clerk.gID) : _agent.Who,
        // Who works there explains his post.
        1 when Enum.TryParse<WorkType>(row.roleID, out var post) => Portrait.Of(AgentType.Clerk, UIWork.WorkerOf(post)),
        // The player may call him something else than the table does.
        1 when GameManager.selfGame.Apartment._clerks.Values.FirstOrDefault(clerk => clerk.template == row.roleID) is { } own => Portrait.Of(AgentType.Clerk, own.gID),
        _ => Portrait.Of((AgentType)row.roleType, row.roleID),
    };

    void Enter(Portrait? who)
    {
        _agent.Show(who);
        bool small = who?.Figure is not ("lodger" or "visitor-person");
        _agent.Sized(small ? 440 : 560, small ? 380 : 640).At(Middle, _agent.Position.Y);
        Motion.PopIn(_agent, 0.2f);
    }

    // ---- the player -------------------------------------------------------------------------------

    protected override void OnActivated()
    {
        OnBack(Go);
        OnRead(Read);
    }

    /// <summary>Whoever reads on with the keys gives his answer with them, too.</summary>
    void Read()
    {
        if (asks) App.Current.Input.Focus = _select.First<Button>();
        else Go();
    }

    protected override void OnTouchClick(Touch touch) => Go();
    protected override bool TakesSecond(bool both) => both;

    void Go()
    {
        if (written < length) { written = length; Write(); }
        else if (_cfgTutorial!.Selectable) Ask();
        else _callback?.Invoke(-1);
    }

    protected override void Tick()
    {
        // None of them is better than the other.
        _shown?.Position.Y = AnswerAt((int)(App.Current.Clock.Unscaled / ShowsEach) % answers);
        if (written >= length + Pause / Letter) { _waitForNext.Active = !asks; return; }
        written += App.Current.Clock.Delta / Letter;
        Write();
    }

    void Write() => words!.Characters = written >= length ? int.MaxValue : (int)written;

    void Ask()
    {
        if (asks) return;
        asks = true;
        answers = _cfgTutorial!.jump2 > 0 ? 2 : 1;
        for (int i = 0; i < answers; i++)
        {
            int answer = i;
            var button = new Button(i == 0 ? _cfgTutorial.Select1 : _cfgTutorial.Select2, () => _callback?.Invoke(answer)).Box(Left + 60, AnswerAt(i), Wide - 60, Choice);
            _select.Add(button);
            Motion.FadeIn(button, 0.15f);
        }
        // Nobody has been asked anything before.
        if (_cfgTutorial.tutorial == (int)EnumTutorial.Begin) _select.With(_shown = new Element { TakesTouch = false }.Box(Left + Wide - 170, AnswerAt(0), 60, 60), new Hand { Target = _shown });
    }

    float AnswerAt(int place) => words!.Position.Y - (answers - place) * (Choice + Gap) - 20;

    /// <summary>What lies under the words can't be read with them.</summary>
    sealed class Dusk : FullWindow
    {
        const float High = 620;

        readonly SKPaint paint = new();
        float made;

        public Dusk() => TakesTouch = false;

        protected override void Draw(SKCanvas canvas, float alpha)
        {
            if (made != Height)
            {
                paint.Shader?.Dispose();
                paint.Shader = SKShader.CreateLinearGradient(new(0, Height - High), new(0, Height),
                    [Pal.Night.WithAlpha(0), Pal.Night.WithAlpha(170), Pal.Night.WithAlpha(235)], [0, 0.5f, 1], SKShaderTileMode.Clamp);
                made = Height;
            }
            paint.Color = SKColors.White.WithAlpha((byte)(255 * alpha));
            canvas.DrawRect(new(0, Height - High, Width, Height), paint);
        }
    }
}
