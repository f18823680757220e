using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Game;
using Lamplight.Rules;
using Lamplight.Server;
using Control = Lamplight.Game.Ui.Control;

namespace Lamplight.Tests.Play;

public sealed class HandbookTests
{
    static void Look(Player player, string picture)
    {
        player.Wait(0.6f);
        player.Picture(picture);
    }

    [Fact]
    public void Facilities_furniture_and_clothes_are_kept_in_the_handbook()
    {
        using var player = new Player();
        player.Tap("收藏");
        Look(player, "handbook");
        player.Tap("设施");
        Look(player, "handbook-facilities");
        player.Tap("活动");
        player.Tap("阅读");
        Look(player, "handbook-interests");
        player.See("/2");
        player.Tap("成套的风格");
        Look(player, "handbook-styles");
        player.Tap(ConfigManager.Instance.GetCfgTheme("ST3001")!.Name);
        Look(player, "handbook-style");
        for (int i = 0; i < 3; i++) { player.Press(Key.Escape); player.Wait(0.5f); }

        player.Tap("家具");
        player.Picture("handbook-furniture");
        var card = UICollectionFurniture.Shown!.All<UICollectionFurnitureItem>().First();
        player.Tap(card.Says);
        Look(player, "handbook-suit");
        player.Press(Key.Escape);

        player.Tap("衣服");
        Look(player, "handbook-clothes");
        player.Tap(UICollectionCloth.Shown!.All<UICollectionClothSet>().First().Says);
        Look(player, "handbook-outfit");
        player.Press(Key.Escape);
        player.Tap("单件");
        Look(player, "handbook-pieces");

        // A coat in a wardrobe is the player's as well as one in the bag.
        var coat = ConfigManager.Instance.GetDLCByLodger("L012")[0].cloth;
        GameManager.network.RoomAddClothes(coat, 0);
        player.Wait(0.6f);
        Assert.Equal(0, GameManager.game._bag.GetPropAmount(coat));
        player.CloseAll();
        foreach (var button in new[] { "收藏", "住客", ConfigManager.Instance.GetCfgLodger("L012")!.Name }) player.Tap(button);
        player.See(ConfigManager.Instance.GetCfgProp(coat)!.Name);
        player.NoErrors();
    }

    [Fact]
    public void A_missing_piece_that_he_can_make_leads_to_the_workbench()
    {
        using var player = new Player();
        player.Own(me => me.Get<Switches>().Unlock(("S17", "PR2201202")));
        player.Tap("收藏");
        player.Tap("家具");
        player.Tap("SR");
        player.Tap("渔港小筑");
        var cells = UICollectionFurniture.Shown!.All<Cell>().ToDictionary(c => c.Id, c => c.ScreenRect);
        player.TapAt(new(cells["RF201203"].MidX, cells["RF201203"].MidY));
        player.See("当前套装未集齐");
        player.TapAt(new(cells["RF201202"].MidX, cells["RF201202"].MidY));
        player.Wait(0.3f);
        player.Tap("前往");
        player.See("家具台");
        player.NoErrors();
    }

    [Fact]
    public void A_letter_and_the_story_book_can_be_read()
    {
        using var player = new Player();
        UICollectionLetter.Show("XJ001");
        Look(player, "letter");
        player.See("你好。如果你捡到了这封信");
        player.Press(Key.Escape);

        player.Tap("head");
        player.Tap("故事书");
        Look(player, "storybook-title");
        // The first page has no way back on which the keys could stop.
        foreach (var key in new[] { Key.Tab, Key.Tab, Key.Enter }) player.Press(key);
        Look(player, "storybook");
        player.See("从前，镇上的钟和别处一样准");
        player.Press(Key.Escape);
        player.Tap("故事书");
        player.See("从前，镇上的钟和别处一样准");
        player.NoErrors();
    }

    [Fact]
    public void The_lodgers_tell_what_they_like()
    {
        using var player = new Player();
        StoreTests.GoTo(player, "gift-counter");
        player.Picture("store-gift");
        player.Tap("喜好");
        Look(player, "preferences");
        player.See("的偏好");
        player.NoErrors();
    }

    [Fact]
    public void The_book_of_the_maps_shows_whom_one_meets_there_and_what_is_to_be_read_and_learnt()
    {
        using var player = new Player();
        player.Own(me => me.Get<Switches>().Unlock(("S25", "FM0101"), ("S13", "TS0101"), ("S17", "PR2201301")));
        GameManager.storage.RecordExploreStory("TS0101");
        GameRenderManager.Instance.ShowArea(EnumArea.Station);
        player.Wait(0.5f);
        player.Tap("maps");
        player.Tap("图鉴");
        player.Picture("maps-foes");
        player.See("已收集 1/7");
        player.Tap("打嗝石头");
        player.Picture("maps-foe");
        player.Press(Key.Escape);
        player.Tap("图纸");
        player.Tap("香蕉仓库");
        player.Picture("maps-patterns");
        // The name of a piece belongs to it, and does not fold the suit.
        player.Tap("磅秤桌");
        player.See("在探险中战胜各类生灵获得");
        player.Tap("故事");
        player.Picture("maps-stories");
        player.Tap("石头底下的字条");
        player.Picture("maps-story");
        // Each page takes two touches, however quick they are.
        var next = player.Middle("往下看");
        for (int i = 0; i < 6; i++) player.TapAt(next);
        player.See("听他们说");
        // The first touch shows the rest of the page, also one at the picture.
        player.TapAt(new(540, 700));
        player.Tap("听他们说");
        player.Wait(1);
        player.Picture("maps-story-talk");
        player.Tap("跳过");
        Assert.Empty(GameManager.storage._exploreStories);
        player.Tap("住客");
        player.Picture("maps-lodgers");
        player.CloseAll();
        player.Tap("收藏");
        player.Tap("探险");
        player.Picture("maps-handbook");
        player.Tap("对手");
        player.See("打嗝石头");
        player.SeeNot("洞主老嗝");
        player.Tap("出产");
        player.Tap("材料");
        player.Picture("maps-products");
        var rope = UICollectionAdventure.Shown!.All<Cell>().First(c => c.Id == "MT102").ScreenRect;
        player.TapAt(new(rope.MidX, rope.MidY));
        player.See(ConfigManager.Instance.GetCfgProp("MT102")!.Desc);
        player.NoErrors();
    }

    [Fact]
    public void Whoever_has_read_a_story_finds_no_mark_on_the_way_back()
    {
        using var player = new Player();
        player.Own(me => me.Get<Switches>().Unlock(("S13", "TS0101")));
        GameManager.storage.RecordExploreStory("TS0101");
        player.Tap("收藏");
        player.Tap("探险");
        player.Tap("故事");
        player.Tap("竹哨坡");
        Control[] marked = [.. new UIBase[] { UICollectionAdventure.Shown!, UICollectionAdventureStoryDetail.Shown! }.SelectMany(panel => panel.All<Control>()).Where(part => part.Dot)];
        // The map, its stories, the place, and the story itself.
        Assert.Equal(4, marked.Length);
        player.Tap("石头底下的字条");
        Assert.DoesNotContain(marked, part => part.Dot);
        player.NoErrors();
    }
}
