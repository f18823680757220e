using Lamplight.Engine;
using Lamplight.Game;
using Lamplight.Rules;
using Lamplight.Server;
using Lamplight.Tests.Engine;
using SkiaSharp;

namespace Lamplight.Tests.Play;

public sealed class PhotoTests
{
    [Fact]
    public void A_photo_is_put_together_taken_and_kept()
    {
        using var player = new Player();
        player.Own(me =>
        {
            me.Get<Switches>().Unlock(("S1", "M0012"));
            me.Get<Purse>().Add("M1", 50_000);
            me.Get<Purse>().Add("M2", 100);
        });
        GameRenderManager.Instance.ShowArea(EnumArea.Photo);
        player.Wait(1);
        player.Picture("photo-area");

        player.Tap("props");
        player.Picture("photo-shop");
        player.Tap("厨房冒着热气");
        player.Picture("photo-buy");
        player.Tap("购买");
        player.Tap("摆件");
        foreach (var thing in new[] { "太大的南瓜", "一筐刚拔的菜" })
        {
            player.Tap(thing);
            player.Tap("购买");
        }
        player.Wait(0.3f);
        player.Picture("photo-shop-things");
        player.Tap("close");

        player.Tap("camera");
        player.Picture("photo-studio");
        player.Tap("取景");
        player.See("未选择拍摄的角色和背景");
        var lodgers = GameManager.selfGame.Apartment.GetAllLiveInLodgers().OrderBy(l => l.templateID).ToList();
        player.Tap(lodgers[0].Name);
        player.Tap(lodgers[1].Name);
        player.Tap("取景");
        player.Wait(1.5f);
        player.See("还没选背景");
        player.Tap("厨房冒着热气");
        player.Picture("photo-studio-back");
        player.Tap("摆件");
        player.Tap("太大的南瓜");
        player.Tap("一筐刚拔的菜");
        // From where it was put, 20 to the right of the first and 20 below it.
        player.Drag(new(540 - 230, 691 - 330), new(900, 420));
        player.Tap("mirror");
        player.Drag(new(540 + 180, 1000), new(700, 1000));
        var pose = player.Middle("pose");
        for (int i = 0; i < 3; i++) player.TapAt(pose);
        player.Picture("photo-studio-ready");
        player.Tap("取景");
        player.Wait(0.6f);
        player.Picture("photo-aim");
        // Who taps everything twice only goes back to the board.
        var back = player.Middle("back");
        for (int i = 0; i < 2; i++) player.TapAt(back);
        player.Wait(0.5f);
        player.SeeNot("是否取消本次拍摄");
        player.Tap("取景");
        player.Wait(0.6f);
        player.LoseAnswer(() => player.Tap("拍照"));
        player.Until(() => UIPhotographyResult.Shown != null, 3, "the photo");
        player.Wait(1.2f);
        player.Picture("photo-result");
        var photo = Assert.Single(GameManager.selfGame._photo!);
        Assert.Equal(5, photo.parts.Count);
        Assert.Contains(photo.parts, part => part.act == PhotoPartDto.Poses[3]);
        player.Tap("存到电脑");
        player.See("照片存好了");
        using (var saved = SKImage.FromEncodedData(Directory.GetFiles(Path.Combine(player.App.Options.Data, "暖灯公寓")).Single()))
        using (var pixels = SKBitmap.FromImage(saved))
        {
            Artifact.Save("photo-file", saved);
            // The tiles are pale, his hair is dark.
            Assert.True(pixels.GetPixel(30, 400).Red > pixels.GetPixel(650, 380).Red + 100);
        }
        player.Tap("好的");
        player.Tap("close");
        player.Tap("相册");
        player.Picture("photo-album");
        player.Tap("春之月02日");
        player.Tap("丢掉");
        player.Tap("丢掉");
        player.Wait(0.3f);
        Assert.Empty(GameManager.selfGame._photo!);
        player.Picture("photo-album-empty");
        // Nothing has kept what stands there any more.
        player.Press(Key.Escape);
        player.Press(Key.Escape);
        player.See("是否取消本次拍摄");
        player.NoErrors();
    }

    [Fact]
    public void A_photo_out_of_sight_does_not_cover_the_others()
    {
        using var player = new Player();
        player.Own(me => me.Get<Switches>().Unlock(("S1", "M0012")));
        List<PhotoPartDto> parts =
        [
            new() { pt = PhotoPartDto.Component, id = player.Server.Tables._cfgPhotography.First(row => row is { IsBackground: true, IsFree: true }).id, pos = new PhotoPlace().OfBackdrop },
            new() { pt = PhotoPartDto.Lodger, id = GameManager.selfGame.Apartment.GetAllLiveInLodgers().First().template, pos = new PhotoPlace(0, 0).ToString() },
        ];
        for (int i = 0; i < 9; i++) GameManager.network.PhotoAdd(parts);
        player.Wait(0.5f);
        UIAlbum.Show();
        player.Wait(1);
        player.Picture("photo-album-end");
        using var image = player.App.Picture(1080, 1920);
        using var pixels = SKBitmap.FromImage(image);
        // All are alike, and so are the corners of their papers.
        var papers = UIAlbum.Shown!.All<PhotoPaper>().Select(paper => paper.ScreenRect).Where(paper => paper.Top > 340 && paper.Bottom < 1860).ToList();
        Assert.Equal(5, papers.Count);
        Assert.Single(papers.Select(paper => pixels.GetPixel((int)paper.Left + 12, (int)paper.MidY)).Distinct());
        Assert.Single(papers.Select(paper => pixels.GetPixel((int)paper.MidX, (int)paper.Top + 60)).Distinct());
        player.NoErrors();
    }

    [Fact]
    public void The_camera_sees_the_house_without_its_panels()
    {
        using var player = new Player();
        player.Tap("拍照");
        player.Picture("camera");
        player.Drag(new(540, 700), new(300, 500));
        player.Drag(new(900, 1005), new(600, 1200));
        player.Picture("camera-moved");
        player.Tap("shutter");
        player.Wait(0.6f);
        player.Picture("camera-back");
        player.Tap("再拍一张");
        player.Tap("full-screen");
        player.Tap("shutter");
        player.Wait(0.6f);
        player.Picture("camera-back-high");
        player.Tap("close");
        player.See("商城");
        player.Tap("收藏");
        player.Tap("相册");
        player.Picture("album");
        player.Tap("春之月02日");
        player.Picture("album-large");
        player.Press(Key.Escape);
        player.Press(Key.Escape);
        // A full album opens at its end.
        for (int i = 0; i < 12; i++) File.Copy(Snapshot.All[^1], Snapshot.All[^1].Replace(".png", "0.png"));
        for (int i = 0; i < 2; i++)
        {
            player.Tap("相册");
            player.Wait(0.5f);
            player.Picture("album-full");
            Assert.Contains(UICollectionAlbum.Shown!.All<Snapshot>(), photo => photo.File == Snapshot.All[^1]);
            player.Press(Key.Escape);
        }
        player.NoErrors();
    }

    [Fact]
    public void The_frame_stays_in_the_view_and_large_enough()
    {
        using var player = new Player();
        player.Tap("拍照");
        var frame = player.App.Canvas(CanvasLayer.Top).First<UIPhotoDrag>()!;
        player.Drag(new(540, 700), new(5000, -5000));
        Assert.Equal((1080f, 0f), (frame.Mask.Right, frame.Mask.Top));
        player.Drag(new(1080, 665), new(0, 0));
        Assert.Equal((200f, 200f), (frame.Mask.Width, frame.Mask.Height));

        // Two fingers move apart by 300.
        player.Fingers.Down(new(300, 900), id: 1);
        player.Fingers.Down(new(500, 900), id: 2);
        for (int i = 1; i <= 15; i++)
        {
            player.Fingers.Move(new(300 - 10 * i, 900), id: 1);
            player.Fingers.Move(new(500 + 10 * i, 900), id: 2);
            player.Step();
        }
        player.Fingers.Up(new(150, 900), id: 1);
        player.Fingers.Up(new(650, 900), id: 2);
        player.Step();
        Assert.InRange(frame.Mask.Width, 440, 500);
        Assert.Equal(frame.Mask.Width, frame.Mask.Height);

        // A frame as high as the view leaves the shutter within it.
        player.Drag(new(frame.Mask.Right, frame.Mask.Bottom), new(frame.Mask.Right, 3000));
        Assert.Equal(1920, frame.Mask.Height);
        player.Picture("camera-high");
        player.Tap("shutter");
        player.Wait(0.6f);
        player.See("再拍一张");
        player.NoErrors();
    }

    [Fact]
    public void Who_has_married_has_a_picture_of_both_on_the_door()
    {
        using var player = new Player();
        var house = GameManager.selfGame.Apartment;
        GameManager.selfGame._weddings.Add(new() { lid1 = house.GetRoomData(0)!.LodgerID, lid2 = house.GetRoomData(1)!.LodgerID });
        GameRenderManager.Instance.ShowStorey(0);
        player.Wait(0.5f);
        var frames = player.App.World.All<UIPhotoFrame>().ToList();
        Assert.Equal(2, frames.Count);
        player.Picture("door-couple");
        float most = 0;
        for (int i = 0; i < 100; i++)
        {
            player.Wait(0.1f);
            most = Math.Max(most, Math.Abs(frames[0].Turn));
        }
        Assert.InRange(most, 6.5f, 7.5f);
        player.NoErrors();
    }
}
