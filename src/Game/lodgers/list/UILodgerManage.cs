namespace Lamplight.Game;

/// <summary>All who live here, and what they do at this moment.</summary>
public sealed partial class UILodgerManage : Panel<UILodgerManage>
{
    /// <summary>She leads the player through the lessons.</summary>
    internal const string Guide = "L037";

    List<AgentLodgerData> _inlodgers = [];

    public override void Refresh()
    {
        _inlodgers = [.. GameManager.game.Apartment.GetAllLiveInLodgers().OrderBy(l => !UIManager.InTutorial || l.template != Guide).ThenBy(l => l.templateID)];
        _count.Text = $"{_inlodgers.Count} 位";
        _manageList.Reload(_inlodgers.Count);
        _empty.Active = _inlodgers.Count == 0;
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        EverySecond(_manageList.Refresh);
        this.Listen(EnumEvent.OnLodgerAdd, Refresh);
    }

    void OnFill(LodgerCard card, int index) => card.Show(_inlodgers[index]);

    void OnLodgerClick(LodgerCard card)
    {
        UILodgerDetail.Show(card.Lodger!.template);
        Close();
    }

    void OnLocationClick(LodgerCard card)
    {
        var lodger = card.Lodger!;
        if (!UIManager.Leave(lodger.Locate)) { UIManager.ShowHint("住客现在不在公寓里"); return; }
        GameManager.Instance.Call(() => People.Find(lodger)?.ShowSelect(2, arrow: true), 0.1f);
    }
}
