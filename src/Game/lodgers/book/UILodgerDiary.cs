using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>What a lodger has written, the last page first. Turning to a page marks it as read.</summary>
public sealed partial class UILodgerDiary : Panel<UILodgerDiary, string>
{
    const int Last = int.MaxValue;

    int _diaryIndex, _written;

    static ConfigManager Tables => ConfigManager.Instance;
    static ApartmentData House => GameManager.game.Apartment;
    static List<AgentLodgerData> All => [.. House.GetLodgersInOrder()];
    AgentLodgerData? Lodger => House.LodgerGet(What, true);

    /// <summary>Who has written nothing yet has no diary to be opened.</summary>
    public static void Open(AgentLodgerData lodger) { if (HasPages(lodger)) Show(lodger.template); }

    static bool HasPages(AgentLodgerData lodger)
    {
        if (lodger._diary.Count == 0) UIManager.ShowHint($"{lodger.Name}目前没有写日记呢");
        return lodger._diary.Count > 0;
    }

    protected override void Begin()
    {
        _diaryIndex = Last;
        if (Lodger is not { } lodger) return;
        _scroll.Show(All, lodger);
        _scroll.GoTo(lodger);
    }

    void ShowLodger(AgentLodgerData lodger)
    {
        if (!HasPages(lodger)) return;
        (What, _diaryIndex) = (lodger.template, Last);
        Refresh();
    }

    public override void Refresh()
    {
        if (Lodger is not { _diary.Count: > 0 } lodger) { Gone(); return; }
        _written = lodger._diary.Count;
        _page.Title = $"{lodger.Name}的日记";
        _scroll.Show(All, lodger);
        GoTo(_diaryIndex);
    }

    /// <summary>He may write another page while the player reads, or move out.</summary>
    protected override void Tick() { if (Lodger?._diary.Count != _written) Refresh(); }

    void GoTo(int index)
    {
        if (Lodger is not { } lodger) { Gone(); return; }
        var pages = lodger._diary;
        _diaryIndex = Math.Clamp(index, 0, pages.Count - 1);
        (_btnLeft.Enabled, _btnRight.Enabled) = (_diaryIndex > 0, _diaryIndex < pages.Count - 1);
        (_btnLeft.Dot, _btnRight.Dot) = (pages.Take(_diaryIndex).Any(p => p.read == 0), pages.Skip(_diaryIndex + 1).Any(p => p.read == 0));
        _pages.Refill(new Dropdown([.. pages.Select(p => $"{DateOf(p)}　{Tables.GetCfgLodgerDiary(p.id)?.Title}")]) { Selected = _diaryIndex, OnSelect = GoTo }.Fill());

        var page = pages[_diaryIndex];
        var row = Tables.GetCfgLodgerDiary(page.id);
        var friend = Tables.GetCfgLodger(page.lid);
        (_title.Text, _date.Text) = (row?.Title ?? "", $"第{TimeData.FromMs(page.gms).Year + 1}年 {DateOf(page)}");
        _content.Text = string.Join('\n', (row?.Lines ?? []).Select(line => GameTexts.ToColoredString(line.Replace("{DiaryLodger}", friend?.Name ?? ""))));
        _photo.Active = Tables.GetCfgLodgerDiaryBg(page.bg) != null;
        if (Tables.GetCfgLodgerDiaryBg(page.bg) is { } photo) _photo.Show(photo.rsrc, lodger, friend);
        _leaf.Begin = _words.Position.Y = _photo.Active ? 712 : 64;
        ShowSketch(row?.sketch ?? "");
        lodger.ReadDiary(_diaryIndex);
    }

    static string DateOf(LodgerDiary page) => StaticData.GetGameTimeStr(TimeData.FromMs(page.gms));
}
