using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game;
using Lamplight.Rules;
using Lamplight.Server;

namespace Lamplight.Tests.Play;

public sealed class WishTests
{
    static ApartmentData House => GameManager.game.Apartment;

    /// <summary>Touches a lodger, chooses what to talk about, listens to the end, and wins the game that he wants to play.</summary>
    static void Listen(Player player, string id)
    {
        var lodger = House.LodgerGet(id)!;
        Assert.True(lodger.Locate());
        player.Wait(0.3f);
        player.Touch(lodger);
        player.Wait(0.4f);
        player.Tap("聊天");
        player.Tap(GameManager.game._lodgerMissionOption!.opts[0].option);
        player.Answer("好，这就来");
        // He wants to play first, and loses gladly.
        var game = (SGHotdogManager)GameManager.Instance._smallGame!;
        player.Wait(6);
        for (int served = 0; served < 13; served++, player.Wait(1))
        {
            foreach (int element in game.Order!.Elements) player.Tap($"{element}");
            if (game.Order.Drink > 0) player.Drag(player.Middle($"drink-{game.Order.Drink}"), new(500, 1000));
            player.Drag(new(500, 1000), new(440, 660));
        }
        player.Until(() => player.Texts().Contains("回去"), 90, "the end of the game");
        player.Wait(1.2f);
        player.Tap("回去");
    }

    [Fact]
    public void A_wish_is_heard_fulfilled_and_rewarded()
    {
        using var player = new Player();
        Listen(player, "L004");
        player.Tap("收下");
        player.Tap("心愿");
        player.Picture("wish-new");
        Assert.Contains("0/1", player.Texts());
        player.SeeNot("全部领取");
        // A present for somebody else is none for him.
        player.Own(me => me.Get<Tasks>().Count(Deed.Gifts, 1, "L001", "LG1012"));
        player.Wait(0.2f);
        Assert.Contains("0/1", player.Texts());

        var wish = House._missions.Single();
        player.Tap("前往");
        Assert.DoesNotContain("0/1", player.Texts());
        string thing = ConfigManager.Instance.GetCfgMission(wish.mid)!.imgParam;
        var cell = player.App.Canvas(CanvasLayer.Top).All<UIProp>().First(c => c.Id == thing).ScreenRect;
        var him = App.Current.World.Camera.ToScreen(People.Find(House.LodgerGet(wish.id1)!)!.Position + Vector2.UnitY);
        player.Drag(new(cell.MidX, cell.MidY), him + new Vector2(0, 70));
        player.Wait(2);
        player.Picture("wish-given");
        player.Tap("back");
        player.Wait(1);
        player.Tap("心愿");
        player.See("1/1");
        player.Picture("wish-done");
        int money = GameManager.game.GetCurrency("M1");
        player.Tap("领取");
        player.Tap("收下");
        Assert.Equal(money + 160, GameManager.game.GetCurrency("M1"));
        player.See("大家暂时没有心愿");
        player.Picture("wish-none");
        player.NoErrors();
    }

    [Fact]
    public void Who_has_been_listened_to_for_too_long_says_that_it_is_settled()
    {
        using var player = new Player();
        var lodger = House.LodgerGet("L004")!;
        Assert.True(lodger.Locate());
        player.Wait(1);
        string about = ConfigManager.Instance._lodgerActions[lodger.template].First(a => a.mission != "").mission;
        void Wish(string what) => GameManager.network.CustomMessageHandle($$"""{"event":"MISSION_OCCURRED_{{what}}","data":{"key":"wish","aid":"{{about}}","id1":"L004"} }""");
        Wish("ADD");
        player.Until(() => lodger.IsHint == AgentData.HintType.Purpose, 60, "his wish");
        lodger.Locate();
        player.Wait(0.5f);
        player.Touch(lodger);
        player.Wait(0.5f);
        Wish("DEL");
        player.Answer("好，这就来");
        player.See("已经解决啦");
        player.NoErrors();
    }

    [Fact]
    public void What_can_be_taken_comes_first_and_what_is_late_last()
    {
        using var player = new Player();
        long now = GameManager.game._serverGameTimestamp;
        // Without medicine the way leads to the shop.
        GameManager.game._bag.UpdateBagItemNumByTemplate("YP001", 0);
        House._missions =
        [
            Wish("a", "MS006", "L007", MissionData.Expired),
            Wish("b", "MS034", "L004", MissionData.Active, 2),
            Wish("c", "MS018", "L003", MissionData.Active, 0, now + 2_712_000),
            Wish("e", "MS001", "L001", MissionData.Done, 1),
            Wish("d", "MS019", "L006", MissionData.Done, 1),
            Wish("f", "MS033", "L001", MissionData.Active, 1, now + 12_015_000),
        ];
        EventController.Invoke(EnumEvent.OnMissionChange);
        player.Picture("wish-dot");
        player.Tap("心愿");
        player.Picture("wishes");
        Assert.Equal("d e c b f a", Shown(player));
        player.Tap("dustbin");
        player.Picture("wishes-bin");
        player.Tap("L001");
        player.Picture("wishes-one");
        Assert.Equal("e f", Shown(player));
        player.Tap("L001");
        Assert.Equal("d e c b f a", Shown(player));
        player.NoErrors();
    }

    [Fact]
    public void The_wish_is_deleted_about_which_the_player_was_asked()
    {
        using var player = new Player();
        long end = GameManager.game._serverTimestamp + 3_600_000;
        void Comes(MissionData wish) => player.Own(me =>
        {
            wish.ems = end;
            me.Get<Wishes>().Mine.accepted.Add(wish);
            me.Send("MISSION_ACCEPTED_ADD", wish);
        });
        Comes(Wish("a", "MS012", "L004", MissionData.Active));
        Comes(Wish("b", "MS013", "L001", MissionData.Active));
        player.Tap("心愿");
        player.Tap("dustbin");
        player.Tap("删除");
        // Another one comes to stand above it meanwhile.
        Comes(Wish("c", "MS001", "L003", MissionData.Done));
        player.Tap("删除");
        player.See("该心愿已清除");
        Assert.Equal("c a", Shown(player));
        player.NoErrors();
    }

    static MissionData Wish(string key, string mid, string lodger, int st, int value = 0, long end = 0) =>
        new() { key = key, mid = mid, id1 = lodger, st = st, gems = end, stats = { ["S"] = value } };

    static string Shown(Player player) => string.Join(' ', player.App.Canvas(CanvasLayer.Top).All<UILodgerWishItem>().OrderBy(row => row.ScreenRect.Top).Select(row => row.Wish.key));
}
