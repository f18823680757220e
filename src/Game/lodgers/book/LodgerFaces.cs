using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>A lodger among others: his face, and below it a word.</summary>
sealed class LodgerFace : Control
{
    readonly Avatar avatar = new() { Touchable = false };
    readonly Tag away = new("外出", Pal.Dusk) { Active = false, Touchable = false, Scale = new(0.7f) };
    /// <summary>What ails him.</summary>
    readonly Picture ails = new() { Active = false, Touchable = false };
    string word = "";

    public LodgerFace() : base(shrinks: true)
    {
        Stage.Add(avatar);
        Stage.Add(away.Pin(Place.Top, 0, 92).Around(Place.Centre));
        Stage.Add(ails.Pin(Place.TopRight, 0, 0).Sized(46, 46));
    }

    public AgentLodgerData? Lodger { get; private set; }
    /// <summary>Each lodger has his own, and others whenever he changes.</summary>
    object? worn;
    public bool Selected { get; set => Show(ref field, value); }

    /// <summary>Where he is, if not at home, and how he is, if not well.</summary>
    public void ShowNews(AgentLodgerData lodger)
    {
        bool trip = lodger.state == AgentData.State.Activity;
        away.Text = trip ? "活动" : "外出";
        away.Active = trip || lodger._areaCurrent is EnumArea.Outside or EnumArea.Office;
        ails.Active = lodger.Ailments is [{ rsrc: not "" }, ..];
        if (ails.Active) ails.Source = lodger.Ailments[0].rsrc;
    }

    public override string Says => Lodger?.Name ?? "";
    protected override Vector2 Natural => new(132, 150);
    protected override float Reach => 6;

    public void Show(AgentLodgerData lodger, string word)
    {
        if (worn != lodger.clothes)
        {
            avatar.Face = lodger.Face;
            avatar.Tone = LodgerPicture.ToneOf(lodger.LodgerConfig);
        }
        (Lodger, worn) = (lodger, lodger.clothes);
        Show(ref this.word, word);
    }

    protected override void Follow() => avatar?.Box(Width / 2 - 50, 8, 100, 100);

    protected override void Paint(SKCanvas c)
    {
        if (Selected) Ink.Ring(c, Ink.Around(Width / 2, 58, 100, 100), 50);
        Ink.Fitted(c, word, Width / 2, 132, Ink.Note, Width, Selected ? Pal.Ink : Pal.Muted, Selected, SKTextAlign.Center);
    }
}

/// <summary>All who live here, in one row that can be pushed to the side.</summary>
sealed class Neighbours : ListView<LodgerFace>
{
    List<AgentLodgerData> all = [];
    AgentLodgerData? now;

    public Neighbours(Action<AgentLodgerData> tapped) : base(sideways: true)
    {
        (Gap, Padding) = (8, 0);
        OnFill = Fill;
        OnTap = face => tapped(face.Lodger!);
    }

    /// <summary>Some go out or come home while they are seen.</summary>
    protected override void OnActivated()
    {
        base.OnActivated();
        EverySecond(Refresh);
    }

    public void Show(List<AgentLodgerData> all, AgentLodgerData now)
    {
        (this.all, this.now) = (all, now);
        // Whoever pushes the row is not disturbed.
        if (all.Count == Count) Refresh(); else Reload(all.Count);
    }

    void Fill(LodgerFace face, int i)
    {
        face.Show(all[i], all[i].Name);
        face.Selected = all[i] == now;
        face.ShowNews(all[i]);
    }

    public void GoTo(AgentLodgerData lodger) => ScrollTo(all.IndexOf(lodger), centred: true);
}

/// <summary>He and whom he is closest to.</summary>
sealed class ClosestFriend : Card
{
    const float Side = 100;

    readonly Avatar self = new Avatar { Touchable = false }.Sized(Side, Side), friend = new Avatar().Sized(Side, Side);
    readonly Picture sign = new Picture().Sized(64, 64);
    readonly Strong level = new();

    public ClosestFriend() : base(padding: 16)
    {
        foreach (var part in new Element[] { new Space(), self, sign, level, friend, new Space() }) Add(part);
    }

    public required Action<AgentLodgerData> OnTap { get; init; }

    public void Show(AgentLodgerData lodger)
    {
        (self.Face, self.Tone) = (lodger.Face, LodgerPicture.ToneOf(lodger.LodgerConfig));
        var closest = GameManager.game.Apartment.GetAllLiveInLodgers().Where(l => l != lodger).MaxBy(l => lodger.GetRelation(l.template));
        int feeling = closest == null ? 0 : lodger.GetRelation(closest.template);
        var relation = feeling > 0 ? ConfigManager.Instance.GetLodgerRelation(lodger.template, closest!.template, feeling) : null;
        // Whom he only greets does not count.
        sign.Active = friend.Active = relation != null && relation.Id != CfgRelation.Acquaintances;
        if (!friend.Active) { level.Text = "还没和谁熟起来"; return; }
        (friend.Face, friend.Tone) = (closest!.Face, LodgerPicture.ToneOf(closest.LodgerConfig));
        (sign.Source, level.Text) = ($"icons/relation-{relation!.Id[1..]}", relation.Name);
        friend.Tapped = () => OnTap(closest);
    }
}

/// <summary>What he can be to the others, the closest first. A touch unfolds who it is.</summary>
sealed class LodgerRelations : Column
{
    const int Across = 7;
    const float Head = 84, Line = 160;

    readonly List<(string Name, List<AgentLodgerData> Who)> groups = [];
    readonly HashSet<string> open = [];
    readonly ListView<Group> list;
    AgentLodgerData lodger = null!;

    public LodgerRelations() => Add(list = new ListView<Group>(1, () => new Group(this))
    {
        Gap = 12,
        OnFill = (group, i) => group.Show(groups[i]),
        OnTap = OnOpenClick,
        HeightOf = i => Head + (open.Contains(groups[i].Name) ? (groups[i].Who.Count + Across - 1) / Across * Line : 0),
    });

    public required Action<AgentLodgerData> OnTap { get; init; }

    protected override void OnActivated()
    {
        base.OnActivated();
        open.Clear();
    }

    public void Show(AgentLodgerData lodger)
    {
        // After a broken line another record tells of him.
        if (this.lodger?.template != lodger.template)
        {
            open.Clear();
            list.ScrollTo(0);
        }
        this.lodger = lodger;
        var tables = ConfigManager.Instance;
        int others = lodger.LodgerConfig.gender == EnumLodger_Sex.Male ? 2 : 1;
        var known = GameManager.game.Apartment.GetAllLiveInLodgers().Where(l => l != lodger && lodger.GetRelation(l.template) > 0)
            .OrderByDescending(l => lodger.GetRelation(l.template)).ToLookup(l => tables.GetLodgerRelation(lodger.template, l.template, lodger.GetRelation(l.template)));
        groups.Clear();
        groups.AddRange(tables._cfgRelation.Where(r => r.range[1] > 0 && r.gender != others).OrderByDescending(r => r.range[0]).Select(r => (r.Name, known[r].ToList())));
        list.Reload(groups.Count);
    }

    void OnOpenClick(Group group)
    {
        int index = list.IndexOf(group);
        bool unfolds = !open.Remove(group.Says) && open.Add(group.Says);
        list.Reload(groups.Count);
        if (unfolds) list.ScrollTo(index, glide: true, centred: true);
    }

    sealed class Group : Plate
    {
        readonly LodgerRelations page;
        readonly Strong name = new Strong().At(28, 20);
        readonly Round fold = new Round(Sign.Down) { Bare = true, TakesTouch = false }.Pin(Place.TopRight, -12, 6).Sized(72, 72);
        readonly List<LodgerFace> faces = [];
        string kind = "";

        public Group(LodgerRelations page)
        {
            this.page = page;
            Body = Body.Flat;
            Add(name);
            Add(fold);
        }

        public override string Says => kind;
        protected override Vector2 Natural => new(0, Head);

        public void Show((string Name, List<AgentLodgerData> Who) group)
        {
            kind = group.Name;
            name.Text = $"{kind} ({group.Who.Count})";
            bool open = page.open.Contains(kind);
            (fold.Sign, fold.Active, Why) = (open ? Sign.Up : Sign.Down, group.Who.Count > 0, group.Who.Count > 0 ? null : "这里还没有人");
            while (open && faces.Count < group.Who.Count)
            {
                var face = new LodgerFace().Box(22 + faces.Count % Across * 140, Head + faces.Count / Across * Line, 132, 150);
                face.Tapped = () => page.OnTap(face.Lodger!);
                faces.Add(face);
                Add(face);
            }
            for (int i = 0; i < faces.Count; i++)
            {
                faces[i].Active = open && i < group.Who.Count;
                if (faces[i].Active) faces[i].Show(group.Who[i], $"{group.Who[i].Name} {page.lodger.GetRelation(group.Who[i].template)}");
            }
        }
    }
}
