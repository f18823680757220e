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
        if (Lodger != lodger)
        {
            avatar.Face = lodger.Face;
            avatar.Tone = LodgerPicture.ToneOf(lodger.LodgerConfig);
        }
        Lodger = lodger;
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

    public void Show(List<AgentLodgerData> all, AgentLodgerData now)
    {
        (this.all, this.now) = (all, now);
        Reload(all.Count);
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

    /// <summary>False when he only greets the others.</summary>
    public bool Show(AgentLodgerData lodger)
    {
        var closest = GameManager.game.Apartment.GetAllLiveInLodgers().Where(l => l != lodger).MaxBy(l => lodger.GetRelation(l.template));
        int feeling = closest == null ? 0 : lodger.GetRelation(closest.template);
        var relation = feeling > 0 ? ConfigManager.Instance.GetLodgerRelation(lodger.template, closest!.template, feeling) : null;
        if (relation == null || relation.Id == CfgRelation.Acquaintances) return false;
        (self.Face, friend.Face) = (lodger.Face, closest!.Face);
        (self.Tone, friend.Tone) = (LodgerPicture.ToneOf(lodger.LodgerConfig), LodgerPicture.ToneOf(closest.LodgerConfig));
        (sign.Source, level.Text) = ($"icons/relation-{relation.Id[1..]}", relation.Name);
        friend.Tapped = () => OnTap(closest);
        return true;
    }
}

/// <summary>What he is to the others, the closest first.</summary>
sealed class LodgerRelations : Column
{
    const int Across = 7;
    const float Head = 64, Line = 160;

    readonly List<(string Name, List<AgentLodgerData> Who)> groups = [];
    readonly ListView<Group> list;
    readonly Empty empty = new("还没和谁熟起来", "多住几天，楼道里总会遇上");
    AgentLodgerData lodger = null!;

    public LodgerRelations()
    {
        Add(list = new ListView<Group>(1, () => new Group(this)) { OnFill = (group, i) => group.Show(groups[i]), HeightOf = i => Head + (groups[i].Who.Count + Across - 1) / Across * Line });
        Add(empty);
    }

    public required Action<AgentLodgerData> OnTap { get; init; }

    public void Show(AgentLodgerData lodger)
    {
        bool other = this.lodger != lodger;
        this.lodger = lodger;
        groups.Clear();
        groups.AddRange(GameManager.game.Apartment.GetAllLiveInLodgers().Where(l => l != lodger && lodger.GetRelation(l.template) > 0)
            .OrderByDescending(l => lodger.GetRelation(l.template))
            .GroupBy(l => ConfigManager.Instance.GetLodgerRelation(lodger.template, l.template, lodger.GetRelation(l.template))?.Name ?? "")
            .Select(g => (g.Key, g.ToList())));
        list.Reload(groups.Count);
        if (other) list.ScrollTo(0);
        empty.Active = groups.Count == 0;
    }

    sealed class Group : Element
    {
        readonly LodgerRelations page;
        readonly Heading name = new Heading("").Box(0, 0, 1000, 48);
        readonly List<LodgerFace> faces = [];

        public Group(LodgerRelations page)
        {
            this.page = page;
            Height = Head + Line;
            Add(name);
        }

        public void Show((string Name, List<AgentLodgerData> Who) group)
        {
            (name.Text, name.Note) = (group.Name, $"({group.Who.Count})");
            while (faces.Count < group.Who.Count)
            {
                var face = new LodgerFace().Box(faces.Count % Across * 143, Head + faces.Count / Across * Line, 132, 150);
                face.Tapped = () => page.OnTap(face.Lodger!);
                faces.Add(face);
                Add(face);
            }
            for (int i = 0; i < faces.Count; i++)
            {
                faces[i].Active = i < group.Who.Count;
                if (faces[i].Active) faces[i].Show(group.Who[i], $"{group.Who[i].Name} {page.lodger.GetRelation(group.Who[i].template)}");
            }
        }
    }
}
