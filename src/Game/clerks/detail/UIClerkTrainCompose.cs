using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Makes what clerks need for a star, told by its id. Its materials may be made from simpler ones in turn.</summary>
public sealed class UIClerkTrainCompose : Panel<UIClerkTrainCompose, string>
{
    const int MostSteps = 3;

    readonly UIProp _target = new UIProp().Sized(220, 220);
    readonly Note _steps = new();
    readonly PriceCell[] _items = [.. Enumerable.Range(0, MostSteps).Select(_ => new PriceCell())];
    readonly Slider _slider = new();
    readonly Label _numTxt = new("", Ink.Strong, true);
    Window _window = null!;
    Button _confirm = null!;
    Round _btnReduce = null!, _btnAdd = null!;
    List<Step> _mats = [];
    int _max, _current;

    /// <summary>A material: how many one piece takes, how many of the simplest one it is worth, how many there are.</summary>
    sealed record Step(string Id, int Each, int Worth, int Have);

    CfgRecipe Recipe => ConfigManager.Instance.GetCfgRecipeByReward(What)!;

    protected override Element View()
    {
        _slider.OnChange = value => Choose((int)Math.Round(value * _max));
        var items = new Row(24);
        foreach (var item in _items) items.Add(item);
        return _window = new Dialog("", _confirm = new Button("制作", OnComposeClick, Kind.Main) { Costs = true })
        {
            _target.Centred(),
            _steps.Centred(),
            items.Centred(),
            new Row(24) { (_btnReduce = new Round(Sign.Minus, () => Choose(_current - 1)) { Name = "less", Repeats = true }), _slider, (_btnAdd = new Round(Sign.Plus, () => Choose(_current + 1)) { Name = "more", Repeats = true }) },
            _numTxt.Centred(),
        };
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(EnumEvent.OnPropChange, Refresh);
    }

    protected override void Begin() => _current = 0;

    public override void Refresh()
    {
        _window.Title = ConfigManager.Instance.GetCfgProp(What)?.Name ?? "";
        _target.Show(What);
        var chain = Recipe.GetRecursiveMat(1).Select(step => step.First()).ToList();
        int simplest = chain[^1].Value;
        _mats = [.. chain.Select(m => new Step(m.Key, m.Value, simplest / m.Value, UIProp.Owned(m.Key)))];
        _max = (int)Math.Min(_mats.Sum(m => (long)m.Worth * m.Have) / simplest, int.MaxValue);
        _slider.Steps = _max;
        _steps.Text = _max == 0 ? "材料还不够做一个" : $"现有的材料能做 {Numbers.Of(_max)} 个";
        Choose(_current);
    }

    /// <summary>The dearer materials are used first.</summary>
    void Choose(int num)
    {
        _current = Math.Clamp(num, 0, _max);
        _slider.Value = _max == 0 ? 0 : _current / (double)_max;
        _numTxt.Text = Numbers.Part(_current, _max);
        (_btnReduce.Enabled, _btnAdd.Enabled) = (_current > 0, _current < _max);
        long need = (long)_mats[^1].Each * _current;
        for (int i = 0; i < _items.Length; i++)
        {
            if (!(_items[i].Active = i < _mats.Count)) continue;
            var step = _mats[i];
            int used = _max == 0 ? step.Each : (int)Math.Min(step.Have, (need + step.Worth - 1) / step.Worth);
            need = Math.Max(0, need - (long)used * step.Worth);
            _items[i].Show(step.Id, used, spent: true);
        }
        _confirm.Why = _current > 0 ? null : _max > 0 ? "先选要做几个" : "材料还不够";
    }

    void OnComposeClick() => GameManager.network.RecipeMake(Recipe.recipeId, _current, Close);
}
