using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Who wishes to eat with somebody, and who does not feel well. A touch chooses for whom is cooked.</summary>
sealed class GuestList : Window
{
    const int Wishes = 0, Ill = 1, Curable = 2;

    readonly Tabs tabs;
    readonly ListView<Guest> list;
    readonly Empty empty;
    List<(AgentLodgerData Lodger, WishTaskData? Wish)> guests = [];

    public GuestList(Action<AgentLodgerData, WishTaskData?> chosen) : base("谁来吃")
    {
        Add(tabs = new Tabs("想一起吃", "不舒服") { OnSelect = _ => Refresh() });
        Add(list = new ListView<Guest>
        {
            Gap = 16,
            OnFill = (card, i) => card.Show(guests[i].Lodger, guests[i].Wish),
            OnTap = card => { Close(); chosen(card.Lodger, card.Wish); },
        });
        Add(empty = new Empty(""));
        Add(new Foot("kitchen"));
    }

    static ApartmentData House => GameManager.game.Apartment;

    public static bool IsAnybody => Wishing.Any() || Ailing.Any();
    static IEnumerable<(AgentLodgerData, WishTaskData?)> Wishing => GameManager.game._wishTasks.Where(w => w is { IsMeal: true, st: WishTaskData.Open } && House.LodgerGet(w.tid) != null)
        .Select(w => (House.LodgerGet(w.lid), (WishTaskData?)w)).Where(g => g.Item1 != null)!;
    static IEnumerable<(AgentLodgerData, WishTaskData?)> Ailing => House.GetAllLiveInLodgers().Where(l => l.Ailments.Exists(a => a.type == Curable)).Select(l => (l, (WishTaskData?)null));

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(EnumEvent.OnNetworkReconnectDone, Refresh);
        if (!Wishing.Any() && Ailing.Any()) tabs.Selected = Ill;
        Refresh();
    }

    void Refresh()
    {
        guests = [.. tabs.Selected == Wishes ? Wishing : Ailing];
        list.Reload(guests.Count);
        empty.Active = guests.Count == 0;
        (empty.Text, empty.Hint) = tabs.Selected == Wishes ? ("没有人约饭", "天台的心愿树会结出这样的愿望") : ("大家都好好的", "真好");
    }

    sealed class Guest : Plate
    {
        readonly LodgerPicture portrait = new LodgerPicture().Box(16, 14, 150, 142), other = new LodgerPicture().Box(182, 14, 150, 142);
        readonly Strong name = new();
        readonly Note how = new();
        readonly UIProp dish = new UIProp { TakesTouch = false }.Pin(Place.Right, -24).Sized(130, 130);
        readonly Row states = new Row(12).Pin(Place.Right, -24);

        public Guest()
        {
            Body = Body.Flat;
            foreach (var part in new Element[] { portrait, other, name, how, dish, states }) Add(part);
        }

        public AgentLodgerData Lodger { get; private set; } = null!;
        public WishTaskData? Wish { get; private set; }
        public override string Says => name.Text;
        protected override Vector2 Natural => new(0, 170);

        public void Show(AgentLodgerData lodger, WishTaskData? wish)
        {
            (Lodger, Wish) = (lodger, wish);
            portrait.Show(lodger.LodgerConfig);
            var partner = wish == null ? null : House.LodgerGet(wish.tid);
            (other.Active, dish.Active, states.Active) = (partner != null, wish != null, wish == null);
            name.At(partner == null ? 190 : 356, 40);
            how.At(partner == null ? 190 : 356, 98);
            Why = new[] { lodger, partner }.OfType<AgentLodgerData>().Where(l => !l.CanCome).Select(l => $"{l.Name}现在来不了").FirstOrDefault();
            if (wish == null || partner == null)
            {
                (name.Text, how.Text) = (lodger.Name, lodger.ActionText);
                states.Refill([.. lodger.Feelings.Where(f => f.id != "BF102").Select(f => new Cell(f.rsrc) { Tip = (f.Name, f.Desc) }.Sized(88, 88))]);
                return;
            }
            other.Show(partner.LodgerConfig);
            (name.Text, how.Text) = ($"{lodger.Name}和{partner.Name}", $"好感度+{wish.Row.addFavour}{(wish.IsEnough ? "" : "，材料还不够")}");
            dish.Show(wish.Dish?.foodId ?? "");
            dish.Amount = "";
        }
    }
}
