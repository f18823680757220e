using Lamplight.Game;
using Lamplight.Rules;
using Lamplight.Server;
using Player = Lamplight.Tests.Play.Player;

namespace Lamplight.Tests.Game;

public sealed class ActivityTests
{
    [Fact]
    public void The_square_leads_to_all_that_goes_on()
    {
        using var player = new Player();
        player.Tap("活动");
        player.Wait(0.5f);
        player.Picture("activities");
        player.Tap("前七天，慢慢来");
        player.Wait(0.5f);
        player.Picture("first-week");
        int before = GameManager.selfGame.GetCurrency("M1101");
        player.Tap("全部领取");
        player.Wait(1);
        Assert.True(GameManager.selfGame.GetCurrency("M1101") > before);
        player.Tap("收下");
        player.Tap("10");
        player.Wait(1);
        Assert.True(GameManager.selfGame._newbieTaskReach.ContainsKey("QR01"));
        player.Tap("收下");
        // Nobody finds the page gone without a word.
        player.Step((float)GameManager.selfGame._operate.Left("OA0007") - 5);
        player.Until(() => player.Texts().Contains("前七天过完了"), 15, "the end of the week");
        Assert.Null(UINewbieTask.Shown);
        player.NoErrors();
    }

    [Fact]
    public void After_the_first_days_each_month_has_its_gifts()
    {
        using var player = new Player();
        // On the first of a month nothing has been missed yet.
        for (int day = 0; day < 8 || player.Server.Time.Day == 1; day++) player.Step(24 * 60 * 60);
        player.Wait(1);
        // What was reached in the first week.
        for (int gifts = 0; gifts < 8 && player.Texts().Contains("收下"); gifts++)
        {
            player.Tap("收下");
            player.Wait(0.5f);
        }
        player.Tap("活动");
        player.Tap("看一眼日历");
        player.Picture("month");
        player.Tap("第1天");
        player.Wait(1);
        Assert.Equal((1, false), (GameManager.selfGame._signMonth.day, GameManager.selfGame._signMonth.Avaliable));
        player.Tap("收下");
        player.Wait(0.5f);
        player.Picture("month-taken");
        player.Tap("用广告券补一格（还能补 3/3 次）");
        player.Wait(1);
        Assert.Equal(2, GameManager.selfGame._signMonth.day);
        player.NoErrors();
    }

    [Fact]
    public void Films_bring_a_gift_at_each_step_of_their_strip()
    {
        using var player = new Player();
        player.Own(me => me.Get<Tasks>().Count(Deed.Adverts, 4));
        player.Wait(3);
        player.Tap("影片");
        player.Wait(0.5f);
        player.Picture("films");
        int money = GameManager.selfGame.GetCurrency("M1");
        player.Tap("TK05001");
        player.Wait(1);
        Assert.Equal(money + 300, GameManager.selfGame.GetCurrency("M1"));
        player.Tap("收下");
        player.Picture("films-taken");
        player.See("已领取");
        player.NoErrors();
    }

    /// <summary>Whoever can drive out finds tasks for it on the square.</summary>
    [Fact]
    public void Trips_have_tasks_of_their_own()
    {
        using var player = new Player();
        player.Own(me => me.Send("ACHV_INFO", new StatAchvData
        {
            achvType = "7",
            achvMap = new(ConfigManager.Instance.GetCfgAchiveByTypeGroup("7", "OA0005").Select((t, i) => KeyValuePair.Create(t.Id, (AchiveStatus)(i % 3)))),
        }));
        player.Tap("活动");
        player.Tap("把路走热");
        player.Picture("trips");
        player.See("领取");
        // When a fortnight ends the next one begins, of which the server tells a moment later.
        GameManager.selfGame._operate.GetActivityData("OA0005")!.ems = GameManager.selfGame._serverTimestamp;
        EventController.Invoke(EnumEvent.OnRedChange);
        Assert.NotNull(UIActivityExplore.Shown);
        player.NoErrors();
    }

    [Fact]
    public void Pages_elsewhere_are_shown_when_a_server_names_some()
    {
        using var player = new Player();
        player.SeeNot("关注");
        player.Own(me => me.Send("VL_SOCIAL_MEDIA_LIST", new VL_SOCIAL_MEDIA_LIST_Data
        {
            all = [new() { title = "公寓日报", content = "每周一封，写写楼里的小事。", btnText = "去看看", btnUrl = "https://example.org", picUrl = "signs/mail" }, new() { title = "外面的画", picUrl = "https://example.org/a.png" }],
        }));
        byte[] drawn;
        using (var image = player.App.Picture(new Lamplight.Engine.Picture("signs/mail"))) drawn = Lamplight.Engine.Pictures.ToPng(image);
        player.App.Web = _ => (200, drawn);
        player.Wait(1.5f);
        player.Tap("关注");
        player.Wait(0.5f);
        player.Picture("media");
        player.See("公寓日报");
        Assert.Contains(player.App.Root.All<Lamplight.Engine.Picture>(), p => p.Image != null);
        player.NoErrors();
    }
}
