using Lamplight.Engine;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>The stories of the whole house. A book leads to those of its lodger.</summary>
public sealed class UIStoryAlbum : Panel<UIStoryAlbum>
{
    const int Stories = 3;

    StoryAlbum _album = null!;

    protected override Element View() => _album = new StoryAlbum { OnOpen = Read };

    public override void Refresh() => _album.Show();

    void Read(string lodger)
    {
        if (GameManager.game.Apartment.LodgerGet(lodger, true) == null) { UIManager.ShowHint($"{ConfigManager.Instance.GetCfgLodger(lodger)?.Name}搬走了，书先留在这里"); return; }
        Close();
        UILodgerDetail.Show(lodger);
        EventController.Invoke(EnumEvent.OnLodgerDetailTab, Stories);
    }
}
