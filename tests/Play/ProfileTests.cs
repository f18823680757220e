using Lamplight.Engine;
using Lamplight.Game;
using Lamplight.Game.Ui;

namespace Lamplight.Tests.Play;

public sealed class ProfileTests
{
    [Fact]
    public void The_player_chooses_how_others_see_him()
    {
        using var player = new Player();
        player.Picture("main-head");
        GameManager.selfGame._dorms["CH001"].lv = 2;
        player.Tap("head");
        player.See($"{GameManager.selfGame._dorms.Count * 6 + 4}位");
        player.Picture("profile");
        player.Tap("成就");
        player.Picture("profile-achievements");
        player.Press(Key.Escape);
        player.Tap("portrait");
        player.Picture("portraits");
        var cells = UIAvatarSelect.Shown!.All<AvatarCell>().ToList();
        // Nothing is cut that has room.
        Assert.Equal(default, cells[0].Above<Scroll>()!.Offset);
        player.TapAt(new(cells[1].ScreenRect.MidX, cells[1].ScreenRect.MidY));
        player.Wait(0.3f);
        Assert.Equal("HP017", GameManager.selfGame._avatar);
        Assert.True(cells[1].Selected);

        // One more has been earned: the first touch takes it, the second puts it on.
        for (int i = 0; i < 2; i++)
        {
            player.TapAt(new(cells[6].ScreenRect.MidX, cells[6].ScreenRect.MidY));
            player.Wait(0.5f);
        }
        player.Picture("portrait-earned");
        player.TapAt(new(cells[7].ScreenRect.MidX, cells[7].ScreenRect.MidY));
        player.See("/20）");
        Assert.DoesNotContain(cells, cell => cell.Dot);
        player.Own(me => me.Get<Lamplight.Server.Switches>().Unlock(("S27", "HF02")));
        player.Tap("头像框");
        // Whoever taps twice does not take the frame off again.
        for (int i = 0; i < 2; i++)
        {
            player.TapAt(new(cells[1].ScreenRect.MidX, cells[1].ScreenRect.MidY));
            player.Wait(0.2f);
        }
        player.Picture("frames");
        Assert.Equal("HF02", GameManager.selfGame._avatarBg);
        player.NoErrors();
    }

    [Fact]
    public void Who_is_refused_a_name_can_write_another()
    {
        using var player = new Player();
        player.Tap("head");
        player.Tap("改名");
        foreach (var (name, fits) in new[] { ("Fu-Ck", false), ("", false), ("阿灯", true) })
        {
            player.TapAt(InView.MiddleOf(UISetUserName.Shown!.All<TextField>().Last()));
            player.App.Input.KeyDown(Key.A, KeyMods.Control);
            player.Type(name);
            player.Tap("就叫这个");
            Assert.Equal(fits, UISetUserName.Shown == null);
        }
        Assert.Equal("阿灯", GameManager.selfGame._ownName);
    }

    [Fact]
    public void A_birthday_fits_its_month()
    {
        using var player = new Player();
        GameManager.network.InfoSetBirth(1, 31);
        player.Tap("head");
        player.Tap("改生日");
        var steppers = UIApartmentProperty.Shown!.All<Stepper>().ToList();
        player.Picture("birthday");
        Round[] month = [.. steppers[0].All<Round>()];
        // On the way to March lies a shorter month.
        for (int i = 0; i < 2; i++) player.TapAt(InView.MiddleOf(month[1]));
        Assert.Equal((3, 31), (steppers[0].Value, steppers[1].Value));
        player.TapAt(InView.MiddleOf(month[0]));
        player.Tap("就是这天");
        player.See("2月29日");
        player.NoErrors();
    }
}
