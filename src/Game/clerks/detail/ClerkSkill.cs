using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>A skill of a clerk, or the place where he will have one.</summary>
public sealed class ClerkSkill : Control
{
    readonly Picture icon = new();
    string name = "", note = "";
    bool locked;

    public ClerkSkill() => Add(icon);

    public string Skill { get; private set; } = "";
    public override string Says => name;
    protected override Vector2 Natural => new(318, 104);

    /// <param name="level">Below 0 he has not learned it.</param>
    public void Show(string skill, int level, int star)
    {
        var row = ConfigManager.Instance.GetCfgClerkSkill(skill)!;
        (Skill, locked, icon.Source, icon.Active) = (skill, level < 0, row.icon, level >= 0);
        (name, note) = locked ? ("????", $"{star}星解锁") : (row.Name, $"{KindOf(row)} {level + 1}级");
        Changed();
    }

    public static string KindOf(CfgClerkSkill row) => row.skillUIType == 1 ? "主动技能" : "被动技能";

    protected override void Paint(SKCanvas c)
    {
        var r = Lift(c, 24);
        float cy = Height / 2 + (locked ? 0 : Shift + 3);
        Ink.Fill(c, r, 24, locked ? Pal.Sand.Light : Pal.Mix(Pal.Cream.Light, Pal.Sand.Light, Sunk));
        if (!locked) Ink.Rim(c, r, 24, Pal.Ink);
        Ink.Disc(c, 56, cy, 36, locked ? Pal.Sand.Base : Pal.Plum.Light);
        if (locked) Ink.Padlock(c, 56, cy - 2, Pal.Muted);
        Ink.Fitted(c, name, 106, cy - 20, Ink.Body, Width - 120, locked ? Pal.Muted : Pal.Ink, true);
        Ink.Fitted(c, note, 106, cy + 22, Ink.Note, Width - 120, Pal.Muted);
    }

    protected override void Follow() => icon.Box(30, Height / 2 - 26 + Shift + 3, 52, 52);
}

/// <summary>A skill from near: what it does now, what it does a level higher, and what practising takes.</summary>
sealed class SkillWindow : Window
{
    const int MostNeeds = 4;

    readonly string clerk, skill;
    readonly Heading now = new("现在"), next = new("下一级");
    readonly Paragraph nowText = new(), nextText = new();
    readonly PriceCell[] needs = [.. Enumerable.Range(0, MostNeeds).Select(_ => new PriceCell())];
    readonly Row cost = new(20);
    readonly Button act;

    /// <param name="clerk">His own id: after a broken line his model is a new one.</param>
    public SkillWindow(string clerk, string skill) : base(ConfigManager.Instance.GetCfgClerkSkill(skill)!.Name, 940)
    {
        (this.clerk, this.skill) = (clerk, skill);
        var kind = ConfigManager.Instance.GetCfgClerkSkill(skill)!;
        Add(new Row(16) { new Picture(kind.icon).Sized(72, 72), new Strong(ClerkSkill.KindOf(kind)) }.Centred());
        foreach (var need in needs) cost.Add(need);
        foreach (var part in new Element[] { now, nowText, next, nextText, cost.Centred(), new Space(4) }) Add(part);
        Add(act = new Button("练习", Practise, Kind.Main) { Costs = true }.Sized(420, 112).Centred());
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(Refresh, EnumEvent.OnClerkAttributeChange, EnumEvent.OnPropChange, EnumEvent.OnCurrencyChange, EnumEvent.OnNetworkReconnectDone);
        Refresh();
    }

    void Practise() => GameManager.network.ClerkSkillUpgrade(clerk, skill, act.Offered);

    void Refresh()
    {
        if (GameManager.game.Apartment.ClerkGet(clerk) is not { } owner) return;
        var tables = ConfigManager.Instance;
        int level = Math.Max(0, owner.GetSkillLevel(skill));
        var (row, goal) = (tables.GetCfgClerkSkillLevel(skill, level), tables.GetCfgClerkSkillLevel(skill, level + 1));
        bool learned = owner.GetSkillLevel(skill) >= 0;
        now.Text = learned ? "现在" : $"{owner.ClerkConfig!.skills[skill]}星解锁";
        (now.Note, nowText.Text) = ($"{level + 1}级", GameTexts.ToColoredString(row?.Desc ?? ""));
        next.Active = nextText.Active = cost.Active = act.Active = learned && goal != null;
        if (!learned || goal == null) return;
        (next.Note, nextText.Text) = ($"{level + 2}级 · 毛球等级达到{goal.needClerkLv}", GameTexts.ToColoredString(goal.Desc));
        var price = goal.needItemMap.Concat(goal.needCurMap).ToList();
        for (int i = 0; i < needs.Length; i++)
            if (needs[i].Active = i < price.Count) needs[i].Show(price[i].Key, price[i].Value);
        act.Why = owner._level < goal.needClerkLv ? $"毛球等级达到{goal.needClerkLv}才能练习"
            : price.Find(p => UIProp.Owned(p.Key) < p.Value) is { Key: not null } missing ? $"{tables.GetCfgProp(missing.Key)?.Name}不足" : null;
    }
}
