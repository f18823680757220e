using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>The fridge of a lodger: he eats from it when he is hungry, the player fills it with snacks out of the bag.</summary>
public sealed partial class UIFridge : Panel<UIFridge, string>
{
    /// <summary>The colours of a fridge of one's own.</summary>
    const string Own = "own-fridge";
    public static void Mix(Pictures pictures) => pictures.Dye(Own, "BFE0C8", "9CCFE0", "95C4A4", "6CAEC5", "E0F1E4", "CDE8F0");

    ApartmentRoomData _room = null!;
    AgentLodgerData _curLodger = null!;
    List<KeyValuePair<string, string>> _stored = [];
    List<PropData> _propData = [];
    /// <summary>Everybody with a room, the hungriest first.</summary>
    List<AgentLodgerData> _lodgerData = [];

    static ApartmentData House => GameManager.game.Apartment;
    List<string> Favourites => _curLodger.LodgerConfig.food;
    int Free => StaticData.ROOM_FRIDGE_LIMIT - _room.foodCount;

    protected override void Begin() => ShowPeople(false);

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(Refresh, EnumEvent.OnPropChange, EnumEvent.OnRoomFoodChange, EnumEvent.OnLodgerAttributeChange);
        AudioManager.PlayAudioEffect(AudioNameEnum.Fridge);
    }

    public override void Close()
    {
        AudioManager.PlayAudioEffect(AudioNameEnum.Fridge);
        base.Close();
    }

    public override void Refresh()
    {
        if (House.LodgerGet(What, true) is not { Room: { } room } lodger) { Gone(); return; }
        (_curLodger, _room) = (lodger, room);
        _page.Title = $"{_curLodger.Name}的冰箱";
        _face.Face = _curLodger.Face;
        _agent.Show(_curLodger.LodgerConfig);
        _sat.Value = _curLodger.Satiety / 100.0;
        _stored = [.. _room.food.Where(f => f.Value != "")];
        _fridge.Source = (_stored.Count > 0 ? "room/fridge-open" : "room/fridge-empty") + (_room.HasOwnFridge ? "~" + Own : "");
        _inside.Note = $"点一下就拿回背包　{_stored.Count}/{StaticData.ROOM_FRIDGE_LIMIT}";
        _slots.Reload(Math.Max(_stored.Count, StaticData.ROOM_FRIDGE_LIMIT));

        _propData = [.. GameManager.game._bag.GetTypeProps(PropType.LodgerSnack).Where(p => p.itemNum > 0)
            .OrderByDescending(p => Favourites.Contains(p.itemType)).ThenByDescending(p => p.itemType, StringComparer.Ordinal)];
        _foods.Show(_propData, Favourites);
        _foods.Active = _propData.Count > 0;
        _bagEmpty.Active = _propData.Count == 0;
        _quick.Why = Free <= 0 ? "人家冰箱已经满了呢~" : _propData.Count == 0 ? "没有小吃了，去厨房做一些吧" : null;

        _lodgerData = [.. House.GetAllLiveInLodgers().Where(l => l.Room != null).OrderBy(l => l.Satiety)];
        _people.Reload(_lodgerData.Count);
    }

    /// <summary>What he likes best fills him more.</summary>
    string SatietyOf(string food)
    {
        int fills = ConfigManager.Instance.GetCfgFoodDetail(food)?.addSatiety ?? 0;
        return $"+{fills}" + (Favourites.Contains(food) ? $"<color=red>+{(int)(fills * ConfigManager.Instance._cfgConstant.favorFoodSat)}</color>" : "");
    }

    void OnFillSlot(UIProp cell, int index)
    {
        var food = _stored.ElementAtOrDefault(index).Value ?? "";
        cell.Show(new PropData(food, food == "" ? 0 : 1));
        (cell.Amount, cell.Hasty) = ("", true);
        cell.Flag = food != "" && Favourites.Contains(food) ? "最爱" : "";
    }

    void OnSlotClick(UIProp cell)
    {
        if (_stored.ElementAtOrDefault(_slots.IndexOf(cell)) is not { Key: { } key }) return;
        GameManager.network.RoomDelFood(_room.id, key);
        AudioManager.PlayAudioEffect(AudioNameEnum.FridgeIn);
    }

    // ---- filling it ---------------------------------------------------------------------------------

    bool Store(string food)
    {
        if (Free <= 0)
        {
            UIManager.ShowHint("人家冰箱已经满了呢~", 3);
            return false;
        }
        GameManager.network.RoomAddFood(food, _room.id);
        AudioManager.PlayAudioEffect(AudioNameEnum.FridgeIn);
        return true;
    }

    bool OnDrop(string food, Vector2 at) => (_slots.ScreenRect.Contains(at.X, at.Y) || _agent.ScreenRect.Contains(at.X, at.Y)) && Store(food);

    /// <summary>Fills it up, with what he likes best before all else.</summary>
    void OnQuickClick()
    {
        foreach (var food in _propData.SelectMany(p => Enumerable.Repeat(p.itemType, p.itemNum)).Take(Free).ToList()) GameManager.network.RoomAddFood(food, _room.id);
        AudioManager.PlayAudioEffect(AudioNameEnum.FridgeIn);
    }

    void OnCookClick() => UICookBook.Show();

    // ---- neighbours ---------------------------------------------------------------------------------

    void OnLodgerArrowClick() => ShowPeople(!_people.Active);

    void ShowPeople(bool open)
    {
        _people.Active = open;
        _content.Active = !open;
        _lodgerArrow.Text = open ? "收起" : "看看别人";
    }

    void OnFillLodger(ListRow row, int index)
    {
        var lodger = _lodgerData[index];
        row.Face = new Avatar(lodger.Face);
        row.Text = lodger.Name;
        row.Note = $"饱食度 {lodger.Satiety}，冰箱里有 {lodger.Room!.foodCount} 份";
    }

    void OnLodgerClick(ListRow row) => Show(_lodgerData[_people.IndexOf(row)].template);
}
