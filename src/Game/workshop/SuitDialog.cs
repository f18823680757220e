using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>A whole suit of clothes: on somebody whom it fits, piece by piece, and what the missing ones still take.</summary>
public sealed class SuitDialog : Dialog
{
    const int MostPieces = 4, MostKinds = 4;
    const float Stage = 372, High = 460, Side = 200;

    readonly LodgerPicture _worn = new LodgerPicture(28, stage: true).Box(0, 0, Stage, High);
    readonly Round _next;
    readonly UIProp[] _pieces = [.. Enumerable.Range(0, MostPieces).Select(i => new UIProp().Box(Stage + 32 + i % 2 * (Side + 24), i / 2 * (Side + 24), Side, Side))];
    readonly Heading _head = new("材料");
    readonly PriceCell[] _needs = [.. Enumerable.Range(0, MostKinds).Select(_ => new PriceCell())];
    readonly Row _materials = new(16);
    readonly Button _give, _make;
    List<CfgLodger> _wearers = [];
    List<CfgPropLodgerCloth> _suit = [];
    int _wearer;

    public SuitDialog() : this(new Button("送给住客"), new Button("补齐", kind: Kind.Main) { Costs = true }) { }

    SuitDialog(Button give, Button make) : base("", give, make)
    {
        (_give, _make) = (give, make);
        give.Tapped = () => OnGive?.Invoke(_wearers[_wearer].id);
        make.Tapped = () => OnMake?.Invoke(Due);
        var stage = new Element { _worn }.Sized(0, High);
        foreach (var piece in _pieces)
        {
            piece.Tapped = () => OnPiece?.Invoke(piece.Id);
            stage.Add(piece);
        }
        stage.Add((_next = new Round(Sign.Next, () => Wear(_wearer + 1)) { Name = "nextWearer", Sound = "page" }).At(Stage - 100, High - 100));
        foreach (var need in _needs) _materials.Add(need);
        Add(stage);
        Add(_head);
        Add(_materials.Centred());
    }

    /// <summary>Told what is to be made, one of each.</summary>
    public Action<List<CfgRecipe>>? OnMake;
    /// <summary>Told who stands there.</summary>
    public Action<string>? OnGive;
    public Action<string>? OnPiece;

    static ConfigManager Tables => ConfigManager.Instance;
    static bool LivesHere(CfgLodger lodger) => GameManager.game.Apartment.LodgerGet(lodger.id, true) != null;
    static int Owned(CfgPropLodgerCloth piece) => GameManager.game._bag.GetPropAmount(piece.Id);
    List<CfgPropLodgerCloth> Missing => _suit.FindAll(p => Owned(p) == 0);
    /// <summary>What lacks of the suit; who has all of it makes another one.</summary>
    List<CfgRecipe> Due => [.. (Missing is { Count: > 0 } missing ? missing : _suit).Select(p => Tables.GetCfgRecipeByReward(p.Id)).OfType<CfgRecipe>()];

    public void Show(string suit)
    {
        Title = Tables.GetCfgTheme(suit)!.Name;
        _suit = [.. Tables.GetCfgPropLodgerClothSuit(suit).GroupBy(c => c.slot).Select(slot => slot.MaxBy(Owned)!)];
        // Who lives here comes first, best somebody who is at home.
        _wearers = [.. _suit[0].availableLodgers.Select(Tables.GetCfgLodger).OfType<CfgLodger>().OrderByDescending(LivesHere).ThenByDescending(l => GameManager.game.Apartment.LodgerGet(l.id, true) is { IsSleep: false, _areaCurrent: not EnumArea.Outside })];
        Wear(0);
    }

    void Wear(int wearer)
    {
        _next.Circle = _wearers.Count;
        if (_wearers.Count > 0) _worn.Show(_wearers[_wearer = wearer % _wearers.Count], _suit.ToDictionary(p => p.slot, p => p.Id));
        Refresh();
    }

    public void Refresh()
    {
        for (int i = 0; i < MostPieces; i++)
        {
            if (!(_pieces[i].Active = i < _suit.Count)) continue;
            int owned = Owned(_suit[i]);
            _pieces[i].Show(new PropData(_suit[i].Id, owned));
            _pieces[i].Flag = "";
            _pieces[i].Alpha = owned == 0 ? 0.5f : 1;
        }
        var missing = Missing;
        var recipes = Due;
        var needs = recipes.SelectMany(r => r.itemMap).GroupBy(m => m.Key).Select(m => (Id: m.Key, Count: m.Sum(n => n.Value))).ToList();
        for (int i = 0; i < MostKinds; i++)
            if (_needs[i].Active = i < needs.Count) _needs[i].Show(needs[i].Id, needs[i].Count);
        _head.Text = missing.Count > 0 ? $"补齐 {missing.Count} 件要用" : "再做一套要用";
        _make.Text = missing.Count > 0 ? "补齐" : "再做一套";
        _make.Why = recipes.Find(r => !r.IsBenchOpen || !r.IsUnlocked)?.Obstacle ?? (needs.Exists(n => UIProp.Owned(n.Id) < n.Count) ? "材料还不够" : null);
        _give.Why = missing.Count > 0 ? "差一件也不好意思送" : _wearers.Count == 0 || !LivesHere(_wearers[_wearer]) ? "等住进来了再送吧" : null;
    }
}

/// <summary>Shows the suit of clothes that it is opened with, and makes what lacks of it.</summary>
public sealed class UIComposeClothSuitDetail : Panel<UIComposeClothSuitDetail, string>, IRewardCatcher
{
    SuitDialog _dialog = null!;
    /// <summary>So many pieces have been asked for, and are not there yet.</summary>
    int _making;
    List<PropData> _made = [];

    protected override Element View() => _dialog = new SuitDialog { OnMake = Make, OnGive = who => UIManager.Leave(() => WishWays.Dress(who)), OnPiece = piece => UIComposeClothDetail.Show(piece) };

    protected override void Begin()
    {
        (_making, _made) = (0, []);
        _dialog.Show(What);
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(EnumEvent.OnPropChange, Refresh);
    }

    public override void Refresh() => _dialog.Refresh();

    void Make(List<CfgRecipe> recipes)
    {
        if (_making > 0) return;
        AudioManager.PlayAudioEffect(AudioNameEnum.Shengxiao);
        _making = recipes.Count;
        foreach (var recipe in recipes) GameManager.network.Request("RECIPE_MAKE", new RECIPE_MAKE_Data { recipeId = recipe.recipeId }, ended: () =>
        {
            if (--_making > 0) return;
            UIManager.ShowReward(_made);
            _made = [];
        });
    }

    /// <summary>The pieces are shown together.</summary>
    public bool Catches(RewardReason why) => why == RewardReason.RECIPE && _making > 0;
    public void CatchReward(List<PropData> gifts, string about) => _made.AddRange(gifts);
}
