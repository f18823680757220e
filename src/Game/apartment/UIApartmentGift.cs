using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Presents for whoever is in sight: one is carried over the house and let go over somebody. The bars of the main screen make room meanwhile.</summary>
sealed class UIApartmentGift : Element
{
    readonly GiftTray _tray;
    /// <summary>Over whoever would take what is carried.</summary>
    readonly Wish _heart = new("signs/heart-full") { Touchable = false, Active = false };
    AgentRender? _over;
    /// <summary>Something else may lie in its cell before it is let go.</summary>
    string _carried = "";

    public UIApartmentGift()
    {
        this.Fill();
        Add(_tray = new GiftTray { OnClose = Close, OnLift = Lift, OnOver = Over, OnDrop = Drop, OnEnd = End });
        Add(_heart.Around(Place.Bottom));
    }

    static GameRenderManager Scene => GameRenderManager.Instance;

    protected override void OnActivated()
    {
        OnBack(_tray.Exit.Tap);
        this.Listen(Refresh, EnumEvent.OnPropChange, EnumEvent.OnNetworkReconnectDone);
        Refresh();
    }

    protected override void OnDeactivated() => End();

    void Refresh() => _tray.Show(GameManager.selfGame._bag.GetTypeProps(PropType.Gift));

    public void Close() => Active = false;

    // ---- on the way -------------------------------------------------------------------------------

    void Lift(string gift)
    {
        _carried = gift;
        Scene._areaDrag = false;
    }

    void Over(Vector2 at)
    {
        _over = People.All.Where(f => f._data is AgentLodgerData && f.IsUnder(at)).MinBy(f => f.Depth);
        _heart.Active = _over?._data is AgentLodgerData lodger && Presents.Refusal(lodger, _carried) == null;
    }

    protected override void LateTick()
    {
        if (_heart.Active && _over is { Exists: true } figure) _heart.Position = App.Current.World.Camera.ToScreen(figure.TopViewPosition) - new Vector2(View.Seen.Left, View.Seen.Top);
    }

    void End()
    {
        // Whoever furnishes the place meanwhile holds the view, too.
        if (_carried != "") Scene._areaDrag = true;
        (_heart.Active, _over, _carried) = (false, null, "");
    }

    bool Drop(Vector2 at)
    {
        Over(at);
        if (_over is not { _data: AgentLodgerData lodger } figure) return false;
        if (Presents.Refusal(lodger, _carried) is { } why)
        {
            Presents.Say(lodger, why);
            return false;
        }
        int before = lodger.Satisfaction;
        Presents.Hold(figure, _carried, likes: true);
        Presents.Give(lodger, _carried, () => { if (lodger.Satisfaction - before is > 0 and var gain && figure.Exists) UIManager.ShowNumAni(figure, NumAniType.Satisfication, gain, Beside); });
        _given = figure;
        return true;
    }

    // ---- thanks -----------------------------------------------------------------------------------

    /// <summary>Over his head hangs what he says.</summary>
    static readonly Vector2 Beside = new(170, 190);
    AgentRender? _given;

    /// <summary>What he gives in return flies from him into the purse: a window would cover his thanks.</summary>
    public void Catch(List<PropData> gifts)
    {
        if (_given is not { Exists: true }) return;
        AudioManager.PlayCustomAudioEffect("click-banana");
        var head = App.Current.World.Camera.ToScreen(_given.TopViewPosition) + Beside;
        for (int i = 0; i < gifts.Count; i++) UIManager.ShowItemEffect(gifts[i].itemType, true, head, delay: i * 0.2f);
    }
}
