using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>The lobby, with the desk where lodgers ask for a room.</summary>
public sealed class AreaHall : AreaScene
{
    const int FullJar = 500;

    readonly FoodCounter counter;
    readonly LeaseDesk desk;
    bool? lit;

    public AreaHall() : base(EnumArea.Hall)
    {
        Add(desk = new LeaseDesk(this["lease-npc"]!, this["lease-board"]!, OnLeaseNpcClick));
        Add(counter = new FoodCounter(this["cook-bananas"]!));
        Add(new HallGarbage());
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(EnumEvent.OnDayNightChange, ShowPedlar);
        // They have waited for the end of a lesson.
        this.Listen(EnumEvent.ProceedQuestToDo, Shopkeepers.Come);
        this.Listen(EnumEvent.OnChatNoteChange, OnChatNoteChange);
        this.Listen(ShowFairy, EnumEvent.OnVisitFairyChange, EnumEvent.OnVisitGiftChange);
        EverySecond(ShowOuting, first: 0);
        EverySecond(OpenLift);
        EverySecond(Greet);
    }

    public override void Refresh()
    {
        base.Refresh();
        var game = GameManager.game;
        this["house-sign"]?.Write(game.HouseName, Pal.Cream.Light);
        this["desk"]?.Write("前台", Pal.Ink);
        this["tips"]?.State = game._lodgerTip switch { < 1 => "0", < FullJar => "1", _ => "2" };
        this["food-sale"]?.State = GameManager.SelfSave && game.IsTutorialDone(EnumTutorial.Food) ? "open" : "none";
        ShowPedlar();
        Shopkeepers.Come();
        ShowFairy();
    }

    public override void Light(float strength)
    {
        base.Light(strength);
        bool now = strength > 0 && Reached(this["desk"]!.Position.X) > 0;
        if (now && lit == false) desk.TurnOnLamp();
        lit = now;
        this["garden"]?.State = GameManager.game._time.IsNight ? "night" : "day";
    }

    /// <summary>Its door opens for everybody who comes near, not only for those who go up.</summary>
    void OpenLift()
    {
        if (GameRenderManager.Instance.CurrentArea == this && this["lift"] is { } lift && People.All.Any(who => Vector2.Distance(who.Position, lift.Position) < Near)) lift.LetThrough();
    }
    const float Near = 2;

    /// <summary>While people are out, the organiser's flag stands at his place and says how long.</summary>
    void ShowOuting()
    {
        if (this["outing"] is not { } flag) return;
        var house = GameManager.game.Apartment;
        flag.State = GameManager.SelfSave && house.IsOutingOn ? "away" : "none";
        flag.Write(flag.State == "away" ? Numbers.Left(house.OutingLeft) : "", Pal.Ink);
    }

    /// <summary>What friends have left lies beside the fairy.</summary>
    void ShowGifts() => this["gifts"]?.State = this["fairy"]?.Active == true && GameManager.selfGame._visitGifts.Count > 0 ? "wait" : "none";

    static bool HasNotes => GameManager.storage.HaveChatUnread(ChatMsgData.Note);

    /// <summary>The fairy whom the player has chosen keeps the guest book; it shows a letter when somebody has left one.</summary>
    void ShowFairy()
    {
        var game = GameManager.selfGame;
        this["fairy"]?.Active = GameManager.SelfSave && game.IsTutorialDone(EnumTutorial.Rest);
        ShowGifts();
        if (this["fairy"]?.Look is not Figure fairy || Portrait.Of(AgentType.Fairy, GameManager.selfGame._visitFairy) is not { } look) return;
        var wanted = HasNotes ? "laixin" : look.Idle;
        if (fairy.Player?.Current(0)?.Name == wanted && shownFairy == look.Skins[0]) return;
        fairy.Show(look.Figure, look.Skins);
        fairy.Player?.Play(0, wanted);
        shownFairy = look.Skins[0];
    }
    string shownFairy = "";

    /// <summary>Whoever comes home is greeted once, as soon as he stands before the fairy and has time; the first time it says who it is.</summary>
    void Greet()
    {
        var (game, storage) = (GameManager.selfGame, GameManager.storage);
        if (game._greeted || UIManager.IsBusy || this["fairy"] is not { IsActive: true } fairy
            || App.Current.World.Camera.ToScreen(fairy.Position).X is var x && (x < View.Seen.Left + 100 || x > View.Seen.Right - 100)) return;
        game._greeted = true;
        var row = ConfigManager.Instance.GetCfgVisitFairy(game._visitFairy) ?? ConfigManager.Instance._cfgVisitFairy[0];
        var words = storage._metFairy ? game.Apartment.Choose(row.talkMap) : $"我是{row.Name}，你挑的小帮手！往后门口归我看着。";
        UIAgentBubblePool.ShowBubble(fairy, new(0, 2), words, 5);
        if (storage._metFairy) return;
        storage._metFairy = true;
        storage.Save();
    }

    void OnChatNoteChange()
    {
        ShowFairy();
        if (HasNotes && this["fairy"] is { IsActive: true } fairy) UIAgentBubblePool.ShowBubble(fairy, new(0, 2), "快来看啊主人，有人跟你留言~", 5);
    }

    /// <summary>Before the id of somebody who has come to tell the player something.</summary>
    public const string Visitor = "tuto_npc";

    protected override Vector2? SpotOf(string hint) =>
        !hint.StartsWith(Visitor) ? base.SpotOf(hint)
        : AgentNPCData.Find(GameManager.game, hint[Visitor.Length..]) is { Arriving: true } guest && People.Find(guest) is { } figure ? figure.Position + new Vector2(0, 1)
        : base.SpotOf(Visitor);

    /// <summary>Who asks for a room.</summary>
    public void OnLeaseNpcClick()
    {
        if (GameManager.SelfSave && GameManager.game.IsTutorialDone(EnumTutorial.Lease)) UILeaseInformation.Show();
    }

    /// <summary>Good advice hangs there.</summary>
    public void OnNoticeClick(Fixture board)
    {
        if (ConfigManager.Instance.GetRandomStrategyWords() is [var first, ..]) UIAgentBubblePool.ShowBubble(board, new(0, 2.5f), first.Content, 6);
    }

    /// <summary>Who carries groceries through the town has put his baskets down here.</summary>
    void ShowPedlar()
    {
        bool here = UINPCStore.IsThere;
        this["pedlar-keeper"]?.State = here ? "here" : "none";
        this["pedlar"]?.State = !here ? "none" : GameManager.game._time.IsNight ? "night" : "day";
    }

    public void OnPedlarClick() { if (this["pedlar"]?.State != "none") AgentNPCData.ShowGroceries(AgentNPCData.FOOD_SALER); }

    public void OnCookBananaClick() => counter.PickUp();

    /// <summary>Somebody with a basket on his head wants to catch fruit.</summary>
    public void OnBananaGameClick()
    {
        if (GameManager.SelfSave) GameManager.PlaySmallGame("Banana");
    }

    /// <summary>What lodgers have left in the jar.</summary>
    public void OnTipsClick(Fixture jar)
    {
        int tips = GameManager.game._lodgerTip;
        if (!GameManager.SelfSave) return;
        if (tips < 1) { UIManager.ShowUnlockHint(jar, "还没有人留下小费"); return; }
        AudioManager.PlayAudioEffect(AudioNameEnum.CollectMoney);
        GameManager.network.RoomGetBonus(() => UIManager.ShowCollected(Coins.Bananas, jar.Position + new System.Numerics.Vector2(0, 1), tips));
    }
}
