using Lamplight.Engine;
using Lamplight.Game.Ui;

namespace Lamplight.Game;

/// <summary>Something still waits for the player on a car that he is about to unload. Of several he is told one after the other, each with the way there.</summary>
public sealed class UIExploreReportDialog : Panel<UIExploreReportDialog, string>
{
    readonly Paragraph _words = new() { Align = Place.Top };
    Dialog _dialog = null!;
    Button _way = null!;
    /// <summary>So many the player gives up.</summary>
    int _agreed;

    CarrierInfo? Car => GameManager.selfGame._exploreData.GetCarByID(What);
    static UIExploreReport? Report => UIExploreReport.Shown;

    internal static IEnumerable<(string Title, string Words, string Way, Action Go)> LossesOf(CarrierInfo car)
    {
        if (car.bosses.Count > 0) yield return ("还有人拦着路", "不打这一架，路就白走了一段。", "去迎战", () => Report?.LookAtFights());
        if (car.Waiting.Any(e => e.IsErrand)) yield return ("还有人等着回话", "车一卸完，就不等你了。", "去回话", () => Report?.LookAtWonders());
        if (UIAdExploreChest.Opens(car)) yield return ("小狗还背着箱子等你", "车一卸完，它就回家了。", "去看看箱子", () => UIAdExploreChest.Show());
    }

    protected override Element View() => _dialog = new Dialog("", new Button("卸货回家", OnOverClick), _way = new Button("", OnBackClick, Kind.Main)) { _words };

    protected override void Begin() => _agreed = 0;

    public override void Refresh()
    {
        if (Car is not { } car) { Gone(); return; }
        if (LossesOf(car).Skip(_agreed).ToList() is not [var loss, ..]) { Close(); return; }
        (_dialog.Title, _words.Text, _way.Text) = (loss.Title, loss.Words, loss.Way);
    }

    void OnOverClick()
    {
        if (Car is { } car && LossesOf(car).Count() > ++_agreed) { Refresh(); return; }
        Close();
        Report?.Finish();
    }

    void OnBackClick()
    {
        var way = Car is { } car ? LossesOf(car).Select(loss => loss.Go).ElementAtOrDefault(_agreed) : null;
        Close();
        way?.Invoke();
    }
}
