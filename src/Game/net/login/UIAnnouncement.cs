using System.Text;
using Lamplight.Engine;
using Lamplight.Game.Ui;

namespace Lamplight.Game;

/// <summary>What the people behind the server have to say today.</summary>
public sealed class UIAnnouncement : Panel<UIAnnouncement, (string Text, string Title)>
{
    const string FirstSeen = "quick_login_first";

    static string Read => GameManager.Instance.Place + "announcement";

    readonly Reading _content = new(828);
    Window _title = null!;

    protected override Element View() => _title = new Window("公告", 940, gap: 40)
    {
        _content,
        new Button("知道了", Close, Kind.Main).Sized(320, 112).Centred(),
    };

    public override void Refresh()
    {
        _content.Show(What.Text);
        _title.Title = What.Title != "" ? What.Title : "公告";
    }

    public override void Hide()
    {
        base.Hide();
        // Whoever has read the very first one wants to begin, unless he has come to it from the settings.
        if (App.Current.Settings.Has(FirstSeen) || UIStart.Shown is not UIStart start || UISetting.Shown != null) return;
        App.Current.Settings.Set(FirstSeen, 1);
        start.OnTapClick();
    }

    sealed class News
    {
        public int code;
        public List<Ret> ret = [];
        public sealed class Ret { public long key; public string header = "", content = ""; }
    }

    /// <summary>Asks the server for the latest and shows it.</summary>
    /// <param name="wanted">The player has asked. Where the server has nothing to say he reads what is new in the game.</param>
    public static void Fetch(bool wanted) => WebPages.Get($"/ann?begin=1&count=1&channel={Updates.Channel}", call =>
    {
        var news = wanted ? WebPages.Read<News>(call) : WebPages.Understand<News>(call);
        if (news is { ret: [var first, ..] })
        {
            var text = ContentFiles.DigestOf(Encoding.UTF8.GetBytes($"{first.key} {first.header} {first.content}"));
            // Unasked it comes once, and never over something that the player has opened meanwhile.
            if (!wanted && (text == App.Current.Settings.Get(Read) || UIStart.Shown == null || UIManager.IsBusy)) return;
            App.Current.Settings.Set(Read, text);
            Show((first.content, first.header));
        }
        else if (news != null && wanted) UIUpdateText.Show(false);
    }, wanted);
}
