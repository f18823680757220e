using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Packs a parcel for a friend. It may be addressed already.</summary>
public sealed partial class UIPostal : Panel<UIPostal, string?>
{
    /// <summary>Of each thing as often as it lies in the parcel, in the order in which it was put there.</summary>
    readonly List<string> _selectedGiftList = [];
    List<PropData> _bag = [];
    string _selectedFriendId = "";

    static GameData Own => GameManager.selfGame;

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen<string>(EnumEvent.OnPostalSelectedFriend, OnSelectedFriendCallback);
        this.Listen(EnumEvent.OnPostalAfterSend, OnPostalAfterSend);
        this.Listen(EnumEvent.OnPropChange, OnPropChange);
        this.Listen(EnumEvent.OnMoneyChange, RefreshCost);
        this.Listen(EnumEvent.OnSocialFriendDel, RefreshFriend);
    }

    /// <summary>What is being sent stays in the box, though it has left the bag.</summary>
    void OnPropChange() { if (UIPostalMessage.Shown is not { Sends: true }) Refresh(); }

    protected override void Begin()
    {
        _selectedGiftList.Clear();
        _selectedFriendId = What ?? "";
        _page.Touchable = true;
        _choice.Active = _ways.Active = true;
        _box.Open();
        // The best that there is lies in front.
        int best = Materials().Max(m => (int?)GradeOf(m)) ?? 0;
        _grades.Selected = grades.IndexOf((Quality)best);
        Call(ComeIn, 0);
    }

    void ComeIn() => Motion.ComeIn(_items, apart: 0.05f, seconds: 0.2f);

    void OnGradeClick()
    {
        RefreshGift();
        ComeIn();
    }

    static IEnumerable<PropData> Materials() => Own._bag.GetTypeProps(PropType.Material);
    static Quality GradeOf(PropData prop) => (Quality)((ConfigManager.Instance.GetCfgProp(prop.itemType)?.quality ?? 1) - 1);

    public override void Refresh()
    {
        // It is being sealed.
        if (!_page.Touchable) return;
        // What has been used meanwhile is no longer there to be sent.
        foreach (var id in _selectedGiftList.Distinct().ToList())
            while (_selectedGiftList.Count(g => g == id) > Own._bag.GetPropAmount(id)) _selectedGiftList.Remove(id);
        RefreshFriend();
        RefreshGift();
        RefreshCost();
    }

    void RefreshFriend()
    {
        var friend = Own._social.GetFriend(_selectedFriendId);
        _friend.Face = friend == null ? _nobody : _friendFace;
        if (friend != null) _friendFace.Show(friend.ava, friend.avf);
        _friend.Text = friend == null ? "???" : $"寄给{UIFriendItem.NameOf(friend)}";
        _friend.Note = friend == null ? "打开通讯录，选一位好友" : $"玩家id:{friend.fid}";
    }

    void RefreshGift()
    {
        _box.Show(_selectedGiftList);
        _count.Text = $"{_selectedGiftList.Count}/{StaticData.MostInParcel}";
        var grade = grades[_grades.Selected];
        _bag = [.. Materials().Where(m => GradeOf(m) == grade).Select(m => m with { itemNum = m.itemNum - _selectedGiftList.Count(id => id == m.itemType) }).Where(m => m.itemNum > 0)];
        _items.Reload(_bag.Count);
        _empty.Active = _bag.Count == 0;
    }

    void RefreshCost()
    {
        var costs = ConfigManager.Instance._cfgConstant;
        _btnSlow.Show(costs.expressSlowCostCurMap);
        _btnFast.Show(costs.expressFastCostCurMap);
    }

    void Fill(Cell cell, int i)
    {
        cell.Show(_bag[i].itemType, _bag[i].itemNum);
        cell.Hasty = true;
    }

    void OnClickToSelectItem(Cell cell)
    {
        if (_selectedGiftList.Count >= StaticData.MostInParcel) { UIManager.ShowHint("已达最大选择上限", 3); return; }
        _selectedGiftList.Add(cell.Id);
        RefreshGift();
    }

    void OnClickToReturnBag(int index)
    {
        if (index < _selectedGiftList.Count) _selectedGiftList.RemoveAt(index);
        RefreshGift();
    }

    void OnFriendClick() => UIPostalToFriend.Show(_selectedFriendId);

    void OnSelectedFriendCallback(string id)
    {
        _selectedFriendId = id;
        RefreshFriend();
    }

    void OnClickToSend(bool fast)
    {
        if (_selectedGiftList.Count == 0 || Own._social.GetFriend(_selectedFriendId) == null) UIManager.ShowHint("未选择发送的物品或好友", 3);
        else UIPostalMessage.Show((_selectedFriendId, [.. _selectedGiftList], fast));
    }

    /// <summary>It is on its way: the box is closed, and then the carrier has it, also when nobody waits for the seal.</summary>
    void OnPostalAfterSend()
    {
        _page.Touchable = false;
        var paper = _page.First<Frame>()!;
        float before = paper.Height;
        _items.Reload(0);
        _choice.Active = _empty.Active = _ways.Active = false;
        paper.Arrange();
        _box.Seal(Close, before - paper.Height);
        AtEnd(() => EventController.Invoke(EnumEvent.OnPostalSentSuccess));
    }
}
