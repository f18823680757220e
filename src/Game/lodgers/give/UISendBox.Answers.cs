using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

// What a lodger says to a thing that is held out to him, and what comes of it.
partial class UISendBox : IRewardCatcher
{
    /// <summary>Beside his head: over it hangs what he says, also when it has risen.</summary>
    static readonly Vector2 Beside = new(220, 180);
    /// <summary>From there what he gives flies off, so that its number can be read.</summary>
    static readonly Vector2 Behind = new(130, -30);
    const string Right = "meishu/yinxiao/tongyong/ZhengQueLiWu", Hang = "jiadao";

    static ConfigManager Tables => ConfigManager.Instance;

    string _item = "";

    void Say(string words) => Presents.Say(Lodger, words);

    /// <summary>False when he does not take it; then he says why.</summary>
    bool Give(AgentLodgerData lodger, string item)
    {
        _item = item;
        if (IsCloth)
        {
            var (taken, words) = Dress(lodger, item);
            Say(words);
            return taken;
        }
        // What cures is taken from any page, also by who is full.
        if (Cures.Contains(item)) { Cure(item); return true; }
        string? refusal = _selectGiftType switch
        {
            GiftCatergry.Drug => lodger.HasCure ? "是不是给错药了，老板？" : "老板，我现在不需要这个",
            _ when lodger.IsSickBed => "老板，我现在不想要这个",
            GiftCatergry.Food when lodger._giveFoodCount >= Tables._cfgConstant.lodgerFoodLimit => "我今天吃的太饱啦",
            GiftCatergry.Food => lodger.state == AgentData.State.Food ? "先等我吃完这个呀" : null,
            _ => Presents.Refusal(lodger, item),
        };
        if (refusal != null)
        {
            Say(refusal);
            if (_selectGiftType == GiftCatergry.Gift) Presents.Hold(_agent, item, likes: false);
            return false;
        }
        if (_selectGiftType == GiftCatergry.Food) Feed(lodger, item);
        else OnGiftSendClick();
        return true;
    }

    // ---- food and medicine ------------------------------------------------------------------------

    void Feed(AgentLodgerData lodger, string food)
    {
        var row = lodger.LodgerConfig;
        bool liked = row.food.Contains(food);
        var words = liked ? row.foodWords : row.nfoodWords;
        GameManager.network.LodgerGiveFood(What.Lodger, food, () =>
        {
            if (words.Count > 0) Say(Tables.GetCfgContext(GameManager.random.Pick(words)));
            // Whoever is about something else eats it later.
            if (Active && lodger.Present is AgentLodgerData { IsSleep: false, state: AgentData.State.Normal or AgentData.State.FoodWait or AgentData.State.Sleep or AgentData.State.CheckOut } eater) StateLodgerFood.Serve(eater, food);
            if (liked)
            {
                _agent?.Add(new Joy().At(0, -1.4f));
                AudioManager.PlayCustomAudioEffect(Right);
            }
            EventController.Invoke(EnumEvent.OnFoodSend);
        });
    }

    void Cure(string drug)
    {
        GameManager.network.LodgerGiveFood(What.Lodger, drug, () => Presents.Thank(Lodger, "我正需要这个！谢谢老板"));
    }

    // The usual window would cover his thanks.
    public bool Catches(RewardReason why) => why is RewardReason.LODGER_GIVE_FOOD or RewardReason.LODGER_EX_ITEM;

    /// <summary>What he gives for a meal flies from him into the purse, one kind after the other.</summary>
    public void CatchReward(List<PropData> gifts, string about)
    {
        AudioManager.PlayCustomAudioEffect("click-banana");
        for (int i = 0; i < gifts.Count; i++)
        {
            var gift = gifts[i];
            Call(() => Fly(gift), i * 0.5f);
        }
    }

    void Fly(PropData gift)
    {
        if (_agent is not { } figure) return;
        Rise(figure, Beside.X, Numbers.Gain(gift.itemNum), Ink.Title, Ink.Icon(gift.itemType));
        var head = App.Current.World.Camera.ToScreen(figure.TopViewPosition) + Beside + Behind;
        var steps = Tables._cfgConstant.foodFlyBananaRender;
        int step = steps.FindIndex(least => least >= gift.itemNum), icons = gift.itemType == Coins.Bananas ? 1 + (step < 0 ? steps.Count : step) : Math.Max(7, gift.itemNum);
        for (int i = 0; i < icons; i++) UIManager.ShowItemEffect(gift.itemType, true, head, delay: i * 0.05f);
    }

    // ---- gifts ------------------------------------------------------------------------------------

    /// <summary>Gives what has been carried last.</summary>
    void OnGiftSendClick()
    {
        if (Lodger is not { } lodger) return;
        Presents.Hold(_agent, _item, likes: true);
        Presents.Give(lodger, _item, () => { if (UIManager.InTutorial) EventController.Invoke(EnumEvent.OnTutorialGiftSend); });
    }

    int _satisfaction;

    /// <summary>At midnight all lodgers feel something; only what he feels is seen here.</summary>
    void ShowGain()
    {
        int now = Lodger?.Satisfaction ?? _satisfaction, gain = now - _satisfaction;
        _satisfaction = now;
        if (gain > 0 && _agent is { } figure) Rise(figure, -Beside.X - 40, Numbers.Gain(gain), Ink.Big, "signs/heart-full");
    }

    /// <summary>Whoever has closed the box would see it only when he opens it again.</summary>
    void Rise(AgentRender figure, float aside, string gain, float size, string icon)
    {
        if (Active) Add(new UINumAni(() => figure.Exists ? App.Current.World.Camera.ToScreen(figure.TopViewPosition) + new Vector2(aside, Beside.Y) : null, gain, size: size, icon: icon));
    }

    // ---- clothes ----------------------------------------------------------------------------------

    /// <summary>It goes into the wardrobe of his room; he puts it on when he likes.</summary>
    (bool Taken, string Words) Dress(AgentLodgerData lodger, string item)
    {
        if (Tables.GetCfgTheme(item) is { } suit) return DressWhole(lodger, suit);
        if (!lodger.CanWear(item)) return (false, "我穿不了这件衣服...");
        if (lodger.Room is not { } room) return (false, "我还没有自己的房间呢...");
        AudioManager.PlayCustomAudioEffect(Hang);
        if (room.IsFull(Tables.GetCfgPropLodgerCloth(item)!.slot)) return (false, "我的衣柜已经放不下了...");
        if (room.clos.Contains(item)) return (false, "我已经拥有这件衣服了...");
        GameManager.network.RoomAddClothes(item, room.id, () => Say("谢谢你送的衣服，我会试试看的~"));
        return (true, "");
    }

    /// <summary>Every piece that he does not have yet.</summary>
    (bool Taken, string Words) DressWhole(AgentLodgerData lodger, CfgTheme suit)
    {
        if (suit.size != lodger.LodgerConfig.size) return (false, "衣服的尺码不适合我欸...");
        var answers = Clothing.PiecesOf(suit.id).Select(part => Dress(lodger, part.First(p => UIProp.Owned(p.Id) > 0).Id)).ToList();
        return answers.Find(a => a.Taken) is { Taken: true } taken ? taken : answers[0];
    }
}
