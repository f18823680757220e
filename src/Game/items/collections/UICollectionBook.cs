using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>The handbook: ways to all that the player has met and gathered.</summary>
public sealed class UICollectionBook : Panel<UICollectionBook>
{
    /// <param name="Waits">Something to read waits there.</param>
    sealed record Way(string Sign, string Name, Action Open, Func<bool>? Waits = null);

    static readonly Way[] pages =
    [
        new("signs/lodgers", "住客", () => UICollectionLodger.Show()),
        new("signs/clerks", "毛球", () => UICollectionClerk.Show()),
        new("signs/friends", "街坊", () => UICollectionAgent.Show()),
        new("signs/world-letters", "远方的事", () => UIWorldFrag.Show(), () => UIWorldFrag.HasNews),
        new("signs/exploration", "探险", () => UICollectionAdventure.Show(), () => UIWorldFrag.HasNewStory),
        new("signs/album", "相册", () => UICollectionAlbum.Show()),
        new("signs/building", "设施", () => UICollectionFacility.Show()),
        new("signs/rooms", "家具", () => UICollectionFurniture.Show()),
        new("signs/wardrobe", "衣服", () => UICollectionCloth.Show()),
    ];

    const int Across = 3;

    readonly List<Tile> _ways = [];
    Button _museum = null!;

    protected override Element View()
    {
        var window = new Window("收藏");
        foreach (var line in pages.Chunk(Across))
        {
            var row = new Row(24, equal: true);
            foreach (var page in line)
            {
                _ways.Add(new Tile(page.Sign, page.Name, page.Open).Sized(0, 240));
                row.Add(_ways[^1]);
            }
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
        GameManager.game._switchData.CheckRecipe([Opens.Story, Opens.Keepsake, Opens.Letter], Refresh);
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(Refresh, EnumEvent.OnCollectRedChange, EnumEvent.OnSwitchChange);
    }

    public override void Refresh() { foreach (var (way, page) in _ways.Zip(pages)) way.Dot = page.Waits?.Invoke() == true; }
}
