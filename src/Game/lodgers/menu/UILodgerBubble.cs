using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;
using static Lamplight.Game.AgentData;

namespace Lamplight.Game;

/// <summary>What the player can do with the lodger whose figure he has touched, round his head. Meanwhile he stands still.</summary>
public sealed partial class UILodgerBubble : Panel<UILodgerBubble, AgentRender>
{
    const float Stays = 10;
    /// <summary>From the middle of the menu to the edges of the view.</summary>
    const float Side = 300, Above = 380, Below = 260, OverBed = 90, Outer = 130;
    /// <summary>So far the buttons of the main screen reach in from the sides. In a narrow window there is no room beside them.</summary>
    const float Bars = 160;

    AgentRender? _render;
    AgentLodgerData _agent = null!;
    Rules.EnumArea _area;
    float _timer;
    /// <summary>The click that opened it may have begun in the same frame.</summary>
    double _opened;
    /// <summary>He was in the view.</summary>
    bool _seen;

    protected override void Begin()
    {
        LetGo();
        var lodger = (AgentLodgerData)What._data;
        _opened = App.Current.Clock.Unscaled;
        (_render, _agent, _area, _timer) = (What, lodger, lodger._areaCurrent, Stays);
        _seen = _status.Active = false;
        ChooseButtons();
        Follow();
        for (int i = 0; i < Choices.Length; i++) Appear(Choices[i], i * 0.03f);
    }

    void ChooseButtons()
    {
        var game = GameManager.game;
        bool undisturbed = _agent.IsSleep || _agent is { state: State.Normal, Arriving: true, lodgerAction.lockGift: 1 };
        _btnGift.Active = !_agent.IsSick && !undisturbed && game.IsTutorialDone(EnumTutorial.Cloth);
        (_btnInfo.Active, _btnMat.Active) = (true, !undisturbed);
        if (_agent is { IsSick: true, HasCure: false }) _btnMat.Offer("hint-hungry", "送吃的");
        else _btnMat.Offer("gift-box", "送礼");
        _btnTalk.Active = !undisturbed && !UIManager.InTutorial && _agent.state != State.Multi;
        Arrange();
    }

    void Arrange()
    {
        var shown = Array.FindAll(Choices, choice => choice.Active);
        var places = PlacesFor(shown.Length);
        for (int i = 0; i < shown.Length; i++) shown[i].Position = places[i];
    }

    static void Appear(Element choice, float after)
    {
        choice.KillTweens();
        choice.Scale = new(Motion.Less ? 1 : 0.3f);
        choice.Alpha = 0;
        choice.FadeTo(1, 0.1f, Ease.Linear).After(after);
        if (!Motion.Less) choice.ScaleTo(1, 0.22f, Ease.OutBack).After(after);
    }

    // ---- over his head ----------------------------------------------------------------------------

    void Follow()
    {
        var head = App.Current.World.Camera.ToScreen(_render!.TopViewPosition);
        // The buttons at his sides would cover the face on the pillow.
        if (_render.Lies) head.Y -= OverBed;
        var seen = Engine.View.Seen;
        float side = Side + (seen.Width > seen.Height ? Bars : 0), middle = Math.Clamp(head.X, seen.Left + side, seen.Right - side);
        // At the edge of the view the outer button would hang before his face.
        head.Y -= Math.Min(Math.Abs(head.X - middle), Outer);
        _bubble.Position = new(middle, Math.Clamp(head.Y, Above, Height - Below));
        _status.Position = new(Math.Clamp(head.X + 142, seen.Left + 24, seen.Right - 24 - _status.Width), _bubble.Position.Y + 60);
    }

    protected override void LateTick()
    {
        // After a broken line another figure shows him.
        if (_render is { Exists: false } && People.Find(_agent) is { } figure)
        {
            (_render, _agent) = (figure, (AgentLodgerData)figure._data);
            figure.ShowSelect();
        }
        if (_render is not { IsActive: true } || _agent._areaCurrent != _area || (!_status.Active && (_timer -= App.Current.Clock.Delta) <= 0)) { Close(); return; }
        // He stays for as long as the player is busy with him.
        if (_status.Active && UISendBox.Shown == null) { Close(); return; }
        Follow();
        _agent._stateMachine.MovePause();
        // The buttons would cover half of what he says.
        if (!_status.Active && _render.IsSpeaking) _render.Words!.Destroy();
        var input = App.Current.Input;
        bool was = _seen;
        _seen = _render.IsInSight;
        if (App.Current.Clock.Unscaled > _opened && input.WentDown && !input.Touches.Any(IsMeant) || was && !_seen && !HasOthers) Close();
    }

    /// <summary>A lesson has touches of its own, and so has the box from which he is given something.</summary>
    bool HasOthers => _status.Active || UIManager.InTutorial;
    /// <summary>Whoever touches anything else has turned away from him.</summary>
    bool IsMeant(Touch touch) => HasOthers ? touch.OverUi : App.Current.HitTest(touch.Start)?.Above<UILodgerBubble>() != null;

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen<string>(EnumEvent.OnLodgerStatusChange, OnStatusChange);
        OnBack(Close);
    }

    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        LetGo();
    }

    void LetGo()
    {
        if (_render?.Exists == true) _render.HideSelect();
        _render = null;
    }

    void OnStatusChange(string lodger)
    {
        if (lodger != _agent.template) return;
        if (!_status.Active) ChooseButtons();
        else if (_agent.IsSick) ShowStatus();
        else Close();
    }

    void ShowStatus()
    {
        _status.Show(_agent.Ailments[0]);
        _status.ShowValue(_agent);
        _status.Width = _status.Snug;
    }

    // ---- buttons ----------------------------------------------------------------------------------

    public void OnGiftClick()
    {
        Give(clothes: true);
        Close();
    }

    public void OnMaterialClick()
    {
        Give(clothes: false);
        if (!_agent.IsSick) { Close(); return; }
        // What ails him stays in sight while the player looks for what helps.
        foreach (var choice in Choices) choice.Active = false;
        ShowStatus();
    }

    /// <summary>Opens the box from which he is given something.</summary>
    void Give(bool clothes)
    {
        _timer = Stays;
        UISendBox.Show(new(_agent.template, clothes ? Clothing.All : null));
    }

    public void OnInfoClick()
    {
        GameManager.network.ClientStatEvent("CLIENT_LODGER_INFO");
        UILodgerDetail.Show(_agent.template);
        Close();
    }

    void OnStateClick() => Close();

    public void OnTalkClick()
    {
        Close();
        _agent.Talk();
    }
}
