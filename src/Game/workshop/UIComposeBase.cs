using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>A workbench: its recipes by kind, and what the chosen one takes. Without the number of a kind the last one is still open.</summary>
public abstract partial class UIComposeBase<TSelf> : Panel<TSelf, int?> where TSelf : UIComposeBase<TSelf>
{
    const string Wanted = "compose_", AdType = "ADT001", Learned = "meishu/yinxiao/tongyong/JieSuoPeiFang";

    /// <summary>Tabs that were open since the player came.</summary>
    readonly HashSet<string> _visited = [];
    List<CfgRecipe> _all = [], _recipeData = [];
    string _selected = "";

    protected abstract string Title { get; }
    protected abstract int RecipeType { get; }
    protected abstract IReadOnlyList<(string Kind, string Name)> Kinds { get; }
    protected abstract bool IsOf(CfgRecipe recipe, string kind);
    /// <summary>Whether the choice below the tabs lets it through.</summary>
    protected abstract bool Fits(CfgRecipe recipe);
    /// <summary>Takes that choice back.</summary>
    protected abstract void ShowAll();
    /// <summary>Bananas that a piece brings each time, and the same in words.</summary>
    protected virtual (int Amount, string Words) GainOf(CfgRecipe recipe) => default;
    /// <summary>Better ones come first, where that counts.</summary>
    protected virtual int GradeOf(CfgRecipe recipe) => 0;
    /// <summary>A word about what it is good for.</summary>
    protected virtual string TagOf(CfgRecipe recipe) => "";
    /// <summary>The picture before that word.</summary>
    protected virtual string SignOf(CfgRecipe recipe) => "";

    protected string Kind => Kinds[_tabs.Selected].Kind;
    /// <summary>What the player knows or could learn of the open kind.</summary>
    protected IEnumerable<CfgRecipe> Listed => _all.Where(r => IsOf(r, Kind) && (r.IsUnlocked || r.IsForSale));
    CfgRecipe? Recipe => _recipeData.Find(r => r.recipeId == _selected);

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(EnumEvent.OnPropChange, RefreshScroll);
        this.Listen(RefreshDetail, EnumEvent.OnCurrencyChange, EnumEvent.OnAdAll);
        this.Listen<string>(EnumEvent.OnSwitchUnlock, OnSwitchUnlock);
    }

    protected override void Begin()
    {
        if (What is { } kind) ShowKind($"{kind}");
        _selected = "";
        GameManager.game._switchData.CheckRecipe(_all[0].SwitchType, Refresh);
        if (GameManager.game._adAll == null) GameManager.network.Request("ADVERT_GET_ALL_INFO");
    }

    /// <summary>A recipe may come home from a journey at any time.</summary>
    void OnSwitchUnlock(string id) { if (_all.Exists(r => r.recipeId == id)) Refresh(); }

    void ShowKind(string kind) => _tabs.Selected = Math.Max(0, Kinds.ToList().FindIndex(k => k.Kind == kind));

    /// <summary>What the player has looked through is not new any more. Among all kinds at once he may have missed it.</summary>
    public override void Hide()
    {
        _visited.Remove(Clothing.All);
        foreach (var recipe in _all)
            if (_visited.Any(kind => IsOf(recipe, kind)) && recipe.IsNew) GameManager.storage.AddSeenRecipe(recipe.recipeId);
        _visited.Clear();
        base.Hide();
    }

    // ---- the list -----------------------------------------------------------------------------------

    protected virtual void OnTabClick(int tab)
    {
        _selected = "";
        Refresh();
        _scroll.ScrollTo(0);
    }

    public override void Refresh()
    {
        _recipeData = [.. Listed.Where(Fits).OrderByDescending(r => r.IsUnlocked).ThenByDescending(r => r.IsNew).ThenByDescending(r => r.IsUnlocked && r.IsWithinReach)
            .ThenBy(r => r.IsUnlocked ? 0 : r.costValue).ThenByDescending(GradeOf).ThenBy(r => r.recipeId, StringComparer.Ordinal)];
        if (Recipe == null) (_selected, _num.Value) = (_recipeData.FirstOrDefault()?.recipeId ?? "", 1);
        _scroll.Reload(_recipeData.Count);
        ShowEmpty(_recipeData.Count == 0, "这里还没有配方", "打赢探险路上的对手，会学到新的");
        _visited.Add(Kind);
        ShowDots();
        RefreshDetail();
    }

    void ShowDots()
    {
        for (int i = 0; i < Kinds.Count; i++) _tabs[i].Dot = !_visited.Contains(Kinds[i].Kind) && _all.Exists(r => IsOf(r, Kinds[i].Kind) && r.IsNew);
    }

    protected void ShowEmpty(bool empty, string text, string hint)
    {
        _scroll.Active = _recipeData.Count > 0;
        _empty.Active = empty;
        (_empty.Text, _empty.Hint) = (text, hint);
    }

    /// <summary>The order stays while the player is at work.</summary>
    protected virtual void RefreshScroll()
    {
        _scroll.Refresh();
        RefreshDetail();
    }

    void OnFill(RecipeCell cell, int index) => cell.Show(_recipeData[index], GainOf(_recipeData[index]).Amount, _recipeData[index].recipeId == _selected);

    void OnItemClick(CfgRecipe recipe)
    {
        PointAt(null);
        GameManager.storage.AddSeenRecipe(recipe.recipeId);
        ShowDots();
        Select(recipe);
    }

    void Select(CfgRecipe recipe)
    {
        _selected = recipe.recipeId;
        _num.Value = 1;
        RefreshScroll();
    }

    // ---- the chosen recipe --------------------------------------------------------------------------

    void RefreshDetail()
    {
        _detail.Active = Recipe != null;
        if (Recipe is not { } recipe) return;
        bool known = recipe.IsUnlocked;
        _target.Show(recipe.rewardId, 0L);
        (_name.Text, _own.Text) = (_target.Tip?.Title ?? "", $"已有 {Numbers.Of(UIProp.OwnedInAll(recipe.rewardId))}");
        var (gain, words) = GainOf(recipe);
        (_gain.Text, _gain.Active) = (words, gain > 0);
        (_tag.Text, _tag.Active) = (TagOf(recipe), TagOf(recipe) != "");
        (_sign.Source, _sign.Active) = (SignOf(recipe), SignOf(recipe) != "");
        _num.Most = Math.Max(1, recipe.Most);
        _materials.Show(recipe, _num.Value);

        (_makes.Active, _learns.Active) = (known, !known);
        _btnMake.Why = recipe.Obstacle;
        _btnAd.Active = recipe.IsBenchOpen && GameManager.game.IsAdAvailable(AdType);
        if (known) return;
        var (currency, cost) = recipe.costCurMap.First();
        (_price.Of, _price.Currency, _price.Amount) = (recipe, currency, cost);
        _btnUnlock.Why = _price.TooDear ? $"{ConfigManager.Instance.GetCfgProp(currency)?.Name}不足" : null;
    }

    void OnMakeClick()
    {
        PointAt(null);
        GameManager.network.RecipeMake(_selected, _num.Value);
    }

    void OnAdClick()
    {
        if (AdManager.TakesTicket) Ui.MessageBox.Ask("", $"{AdManager.Way}，不用材料就做{_name.Text}？", AdManager.Word, Make); else Make();

        void Make() => GameManager.network.RecipeAdvert(_selected);
    }

    void OnUnlockClick()
    {
        var recipe = Recipe!;
        var (currency, price) = recipe.costCurMap.First();
        Ui.MessageBox.Ask("", $"是否花费{StaticData.GetCurrencyText(recipe.costCurMap)}解锁<color=red>{_name.Text}</color>配方？",
            "解锁", () => GameManager.network.RecipeBuy(recipe.recipeId, () => OnLearned(recipe)), cost: new(currency, price));
    }

    void OnLearned(CfgRecipe recipe)
    {
        if (!recipe.IsUnlocked) return;
        GameManager.storage.AddSeenRecipe(recipe.recipeId);
        Refresh();
        Select(recipe);
        _scroll.ScrollTo(0);
        AudioManager.PlayCustomAudioEffect(Learned);
        UIManager.ShowHint("解锁成功", 3);
    }

    /// <summary>Somebody looks for a certain thing: its recipe lies on the table.</summary>
    protected override void OnTutorialQuestHint(string hint)
    {
        var wanted = hint.StartsWith(Wanted) ? _all.Find(r => r.rewardId == hint[Wanted.Length..]) : null;
        PointAt(null);
        if (wanted == null) return;
        LookFor(wanted.rewardId);
        if (!_recipeData.Contains(wanted)) return;
        Select(wanted);
        PointAt(wanted.IsUnlocked ? _materials.Missing(wanted) ?? _btnMake : _btnUnlock);
    }

    /// <summary>Opens the tab where its recipe lies.</summary>
    internal override void LookFor(string thing)
    {
        if (_all.Find(r => r.rewardId == thing) is not { } wanted) return;
        if (!_recipeData.Contains(wanted))
        {
            ShowKind(Kinds.First(k => IsOf(wanted, k.Kind)).Kind);
            ShowAll();
            Refresh();
        }
        if (_recipeData.IndexOf(wanted) is >= 0 and var place) _scroll.ScrollTo(place);
    }
}
