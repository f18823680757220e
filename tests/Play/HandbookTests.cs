using Lamplight.Engine;
using Lamplight.Game;
using Lamplight.Rules;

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
        player.Tap("兴趣");
        player.Tap("书籍");
        Look(player, "handbook-interests");
        player.See("/2");
        player.Tap("成套的风格");
        Look(player, "handbook-styles");
        player.Tap(ConfigManager.Instance.GetCfgTheme("ST3001")!.Name);
        Look(player, "handbook-style");
        for (int i = 0; i < 3; i++) { player.Press(Key.Escape); player.Wait(0.5f); }

        player.Tap("家具");
        player.Picture("handbook-furniture");
        var card = UIManager.GetActiveUI(UIType.CollectionFurniture)!.All<UICollectionFurnitureItem>().First();
        player.Tap(card.Says);
        Look(player, "handbook-suit");
        player.Press(Key.Escape);

        player.Tap("衣服");
        Look(player, "handbook-clothes");
        player.Tap(UIManager.GetActiveUI(UIType.CollectionCloth)!.All<UICollectionClothSet>().First().Says);
        Look(player, "handbook-outfit");
        player.Press(Key.Escape);
        player.Tap("单件");
        Look(player, "handbook-pieces");
        player.NoErrors();
    }

    [Fact]
    public void A_letter_and_the_story_book_can_be_read()
    {
        using var player = new Player();
        UIManager.Show(UIType.CollectionLetter, CanvasLayer.Top, ConfigManager.Instance.GetCfgCollection("XJ001")!);
        Look(player, "letter");
        player.See("你好。如果你捡到了这封信");
        player.Press(Key.Escape);

        player.Tap("head");
        player.Tap("故事书");
        Look(player, "storybook-title");
        player.Tap("next");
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
        StaticData.DoJump(114);
        player.Wait(1);
        player.Picture("store-gift");
        player.Tap("喜好");
        Look(player, "preferences");
        player.See("的偏好");
        player.NoErrors();
    }
}
