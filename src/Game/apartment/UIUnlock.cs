using Lamplight.Rules;

namespace Lamplight.Game;

public sealed class UIUnlock : UpgradePanel<UIUnlock, (Upgrade Upgrade, Action? Done)>
{
    /// <param name="done">Called when the server has done it.</param>
    public static void Show(Upgrade upgrade, Action? done = null) => Show((upgrade, done));

    protected override (Upgrade, Action?) Offered => What;
}

/// <summary>Offers one <see cref="Upgrade"/>: what it brings, what it takes, and what of that the player has.</summary>
public abstract partial class UpgradePanel<TSelf, T> : Panel<TSelf, T> where TSelf : UpgradePanel<TSelf, T>
{
    const string Bananas = Coins.Bananas, Done = "Audio/Ogg0308/SceneUplv";

    Upgrade _upgrade = null!;
    Action? _callback;

    /// <summary>What is offered, and what follows when the server has done it.</summary>
    protected abstract (Upgrade, Action?) Offered { get; }

    protected override void Begin()
    {
        (_upgrade, _callback) = Offered;
        _figure.Active = _upgrade.Figure != null;
        if (_upgrade.Figure is { } figure)
        {
            _figure.Show(figure.Name, figure.Skin);
            _figure.Player?.Play(0, "daiji");
        }
        if (GameManager.game.AptLv >= _upgrade.AptLevel) ShowBananaBanner(MissingBananas);
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(Refresh, EnumEvent.OnCurrencyChange, EnumEvent.OnPropChange);
    }

    public override void Refresh()
    {
        _window.Title = _upgrade.Title;
        _unlockImg.Source = _upgrade.Picture;
        _btnConfirm.Text = _upgrade.Act;
        var lines = _upgrade.Desc.Split('^', StringSplitOptions.RemoveEmptyEntries);
        for (int i = 0; i < _descItems.Length; i++)
        {
            _descItems[i].Active = i < lines.Length;
            if (i < lines.Length) _descItems[i].Text = GameTexts.ToColoredString(lines[i]);
        }
        _aptLv.Show("signs/building", "公寓等级", GameManager.game.AptLv, _upgrade.AptLevel);
        var cost = _upgrade.Cost.ToList();
        for (int i = 0; i < _requireItems.Length; i++)
        {
            _requireItems[i].Active = i < cost.Count;
            if (i < cost.Count) _requireItems[i].Show(cost[i].Key, UIProp.Owned(cost[i].Key), cost[i].Value);
        }
        _btnConfirm.Why = WhyNot(cost);
    }

    /// <summary>Too few bananas are no reason: for them there is a way out, and they come first.</summary>
    string? WhyNot(List<KeyValuePair<string, int>> cost)
    {
        if (GameManager.game.AptLv < _upgrade.AptLevel) return $"需要公寓等级<color=red>{_upgrade.AptLevel}</color>";
        var missing = cost.Find(c => c.Key != Bananas && UIProp.Owned(c.Key) < c.Value);
        return missing.Key == null || MissingBananas > 0 ? null : $"{ConfigManager.Instance.GetCfgProp(missing.Key)?.Name}还差{missing.Value - UIProp.Owned(missing.Key)}";
    }

    int MissingBananas => _upgrade.Cost.FirstOrDefault(c => c.Key == Bananas).Value - GameManager.game.Money;

    public void OnConfirmClick()
    {
        if (MissingBananas > 0) { UIBananaShortage.Show(); return; }
        if (_upgrade.Obstacle() is { } obstacle) { UIManager.ShowHint(obstacle); return; }
        var (upgrade, callback) = (_upgrade, _callback);
        var before = new NewThings();
        upgrade.Ask(() =>
        {
            if (upgrade.Fanfare) AudioManager.PlayCustomAudioEffect(Done);
            before.DropIn();
            callback?.Invoke();
        });
        Close();
    }
}
