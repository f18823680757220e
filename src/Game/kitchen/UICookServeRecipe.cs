using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Dishes of which lodgers have spoken. A touch lets one tell it again.</summary>
public sealed class UICookServeRecipe : Panel<UICookServeRecipe>
{
    ListView<Item> _scroll = null!;
    readonly Empty _empty = new("还没有人聊起好吃的", "去和住客聊聊天吧");
    List<(CfgChat Chat, string Lodger)> _chats = [];

    protected override Element View() => new Window("菜谱笔记", height: 1260)
    {
        (_scroll = new ListView<Item> { Gap = 16, OnFill = (item, i) => item.Show(_chats[i].Chat, _chats[i].Lodger), OnTap = OnChatClick }),
        _empty,
        new Foot("kitchen"),
    };

    public override void Refresh()
    {
        var (tables, storage) = (ConfigManager.Instance, GameManager.storage);
        _chats = [.. storage._chatRecipes.Zip(storage._chatRecipeLodgers,
            (chat, lodger) => (tables.GetCfgChat(chat)!, tables._cfgLodgers.Find(l => l.ID == lodger)?.id ?? "")).Where(c => c.Item1 is { recipe: not "" } && c.Item2 != "")];
        _scroll.Reload(_chats.Count);
        _empty.Active = _chats.Count == 0;
    }

    void OnChatClick(Item item)
    {
        var (chat, lodger) = _chats[_scroll.IndexOf(item)];
        UIDialog.Tell(chat.id, lodger);
    }

    /// <summary>Who has told of what.</summary>
    sealed class Item : Plate
    {
        readonly LodgerPicture lodger = new LodgerPicture().Box(16, 14, 150, 142);
        readonly Strong name = new Strong().At(190, 40);
        readonly Note dish = new Note().At(190, 98);
        readonly UIProp cook = new UIProp { TakesTouch = false }.Pin(Place.Right, -24).Sized(130, 130);

        public Item()
        {
            Body = Body.Flat;
            foreach (var part in new Element[] { lodger, name, dish, cook }) Add(part);
        }

        public override string Says => name.Text;
        protected override Vector2 Natural => new(0, 170);

        public void Show(CfgChat chat, string teller)
        {
            var tables = ConfigManager.Instance;
            var row = tables.GetCfgLodger(teller)!;
            lodger.Show(row);
            (name.Text, dish.Text) = (row.Name, $"聊起过{tables.GetCfgProp(chat.recipe)?.Name}");
            cook.Show(chat.recipe);
        }
    }
}
