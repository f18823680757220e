using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>The handbook: ways to all that the player has met and gathered.</summary>
public sealed class UICollectionBook : Panel<UICollectionBook>
{
    static readonly (string Sign, string Name, UIType Page)[] pages =
    [
        ("signs/lodgers", "住客", UIType.CollectionLodger), ("signs/clerks", "毛球", UIType.CollectionClerk), ("signs/friends", "街坊", UIType.CollectionAgent),
        ("signs/world-letters", "远方的事", UIType.WorldFrag), ("signs/exploration", "探险", UIType.CollectionAdventure), ("signs/album", "相册", UIType.CollectionAlbum), ("signs/building", "设施", UIType.CollectionFacility),
        ("signs/rooms", "家具", UIType.CollectionFurniture), ("signs/wardrobe", "衣服", UIType.CollectionCloth),
    ];

    const int Across = 4;

    Button _museum = null!;

    protected override Element View()
    {
        var window = new Window("收藏");
        var there = pages.Where(p => UIManager.Has(p.Page)).ToList();
        int lines = (there.Count + Across - 1) / Across;
        foreach (var line in there.Chunk((there.Count + lines - 1) / lines))
        {
            var row = new Row(24, equal: true);
            foreach (var (sign, name, page) in line) row.Add(new Tile(sign, name, () => UIManager.Show(page, CanvasLayer.Top)).Sized(0, 260));
            window.Add(row);
        }
        window.Add(new Row(24, equal: true)
        {
            new Button("楼里的事", () => UINotice.Show(), icon: "signs/notice").Sized(0, 112),
            (_museum = new Button("去博物馆", OnMuseumClick, icon: "signs/museum")).Sized(0, 112),
        });
        return window;
    }

    void OnMuseumClick()
    {
        Close();
        GameRenderManager.Instance.ShowArea(EnumArea.Museum);
    }

    protected override void Begin()
    {
        _museum.Why = GameManager.selfGame.Apartment.IsAreaUnlocked(EnumArea.Museum) ? null : "公寓14级开放";
        GameManager.game._switchData.CheckRecipe([Opens.Story, Opens.Keepsake, Opens.Letter]);
    }
}
