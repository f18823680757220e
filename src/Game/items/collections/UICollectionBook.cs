using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>The handbook: ways to all that the player has met and gathered.</summary>
public sealed class UICollectionBook : Panel<UICollectionBook>
{
    static readonly (string Sign, string Name, Action Open)[] pages =
    [
        ("signs/lodgers", "住客", () => UICollectionLodger.Show()),
        ("signs/clerks", "毛球", () => UICollectionClerk.Show()),
        ("signs/friends", "街坊", () => UICollectionAgent.Show()),
        ("signs/world-letters", "远方的事", () => UIWorldFrag.Show()),
        ("signs/exploration", "探险", () => UICollectionAdventure.Show()),
        ("signs/album", "相册", () => UICollectionAlbum.Show()),
        ("signs/building", "设施", () => UICollectionFacility.Show()),
        ("signs/rooms", "家具", () => UICollectionFurniture.Show()),
        ("signs/wardrobe", "衣服", () => UICollectionCloth.Show()),
    ];

    const int Across = 3;

    Button _museum = null!;

    protected override Element View()
    {
        var window = new Window("收藏");
        foreach (var line in pages.Chunk(Across))
        {
            var row = new Row(24, equal: true);
            foreach (var (sign, name, open) in line) row.Add(new Tile(sign, name, open).Sized(0, 260));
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
