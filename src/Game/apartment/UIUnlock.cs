using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Offers one <see cref="Upgrade"/>: what it brings, what it takes, and what of that the player has.</summary>
public sealed partial class UIUnlock : UIBaseFullRect
{
    const string Done = "Audio/Ogg0308/SceneUplv";

    Upgrade _upgrade = null!;
    Action? _callback;

    /// <param name="done">Called when the server has done it.</param>
    public static void Show(Upgrade upgrade, Action? done = null) => UIManager.Show(UIType.Unlock, CanvasLayer.Top, upgrade, done!);

    public override void Open(params object[] args)
    {
        (_upgrade, _callback) = ((Upgrade)args[0], args.ElementAtOrDefault(1) as Action);
        base.Open(args);
        Refresh();
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        EventController.Register(EnumEvent.OnCurrencyChange, Refresh);
        EventController.Register(EnumEvent.OnPropChange, Refresh);
    }

    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        EventController.Dispose(EnumEvent.OnCurrencyChange, Refresh);
        EventController.Dispose(EnumEvent.OnPropChange, Refresh);
    }

    static int Owned(string id) => ConfigManager.Instance.GetCfgType(id) <= PropType.Faith ? GameManager.game.GetCurrency(id) : GameManager.game._bag.GetPropAmount(id);

    public override void Refresh()
    {
        _window.Title = _upgrade.Title;
        _unlockImg.Source = _upgrade.Picture;
        _btnConfirm.Text = _upgrade.Act;
        var lines = _upgrade.Desc.Split('^', StringSplitOptions.RemoveEmptyEntries);
        for (int i = 0; i < _descItems.Length; i++)
        {
            _descItems[i].Active = i < lines.Length;
            if (i < lines.Length) _descItems[i].Text = lines[i];
        }
        _aptLv.Show("signs/building", "公寓等级", GameManager.game.AptLv, _upgrade.AptLevel);
        var cost = _upgrade.Cost.ToList();
        for (int i = 0; i < _requireItems.Length; i++)
        {
            _requireItems[i].Active = i < cost.Count;
            if (i < cost.Count) _requireItems[i].Show(cost[i].Key, Owned(cost[i].Key), cost[i].Value);
        }
    }

    public void OnConfirmClick()
    {
        if (GameManager.game.AptLv < _upgrade.AptLevel) { UIManager.ShowHint($"需要公寓等级{_upgrade.AptLevel}"); return; }
        foreach (var (id, need) in _upgrade.Cost)
        {
            if (Owned(id) is var have && have >= need) continue;
            if (id != "M1" || UIManager.Show(UIType.BananaShortage, CanvasLayer.Top, need - have) == null)
                UIManager.ShowHint($"{ConfigManager.Instance.GetCfgProp(id)?.Name}还差{need - have}");
            return;
        }
        if (_upgrade.Obstacle() is { } obstacle) { UIManager.ShowHint(obstacle); return; }
        var callback = _callback;
        _upgrade.Ask(() =>
        {
            AudioManager.PlayCustomAudioEffect(Done);
            callback?.Invoke();
        });
        Close();
    }
}
