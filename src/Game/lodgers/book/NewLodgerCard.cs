using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Somebody has just moved in: who he is, where he lives, what he pays, and how he feels.</summary>
public sealed class NewLodgerCard : Dialog
{
    const float Picture = 330, High = 430;

    readonly LodgerPicture _lodger = new LodgerPicture(28, stage: true).Sized(Picture, High);
    readonly Label _name = new("", Ink.Title, true);
    readonly Tag _job = new("", Pal.Sky), _character = new("", Pal.Rose);
    readonly Paragraph _words = new();
    readonly Label _room = new("", Ink.Body, true);
    readonly Price _plain = new(), _extra = new(), _rent = new() { Unit = "/次" };
    readonly Row _states = new(16, equal: true);
    readonly Button _book;
    string _id = "";

    public NewLodgerCard() : this(new Button("看档案"), new Button("去打招呼", kind: Kind.Main)) { }

    NewLodgerCard(Button book, Button greet) : base("新邻居", book, greet)
    {
        _book = book;
        book.Tapped = () => { Close(); UILodgerDetail.Show(_id); };
        greet.Tapped = () => { Close(); OnGreet?.Invoke(_id); };
        Add(new Row(32) { _lodger, new Column(18) { _name, new Row(12) { _job, _character }, _words, new Row(12) { new Picture("signs/key").Sized(44, 44), _room } } });
        Add(new Card { new Column(4) { new Note("房间"), _plain }, new Space(), new Column(4) { new Note("布置和交情"), _extra }, new Space(), new Column(4) { new Note("一共"), _rent } });
        Add(_states);
    }

    public Action<string>? OnGreet;

    public void Show(string lodger)
    {
        var house = GameManager.game.Apartment;
        var tables = ConfigManager.Instance;
        if (house.LodgerGet(lodger) is not { } who || house.GetLodgerRoom(lodger) is not { } room) return;
        (_id, var row) = (lodger, who.LodgerConfig);
        // In a lesson he stands there already, and has something to say.
        _book.Active = !UIManager.InTutorial;
        _lodger.Show(row, "jichu/zhaohu");
        (_name.Text, _job.Text, _words.Text, _room.Text) = (who.Name, row.Job, row.SimpleDescription, $"住在 {room.Number}");
        _character.Text = row.character is [var character, ..] ? tables.GetCfgLodgerCharacter(character)?.Name ?? "" : "";
        int all = house.GetUnitRent(room), plain = tables.GetCfgRoomLevel(room.lv)?.baseRent ?? 0;
        (_plain.Amount, _extra.Amount, _rent.Amount) = (plain, all - plain, all);
        _states.Refill(who.Feelings.Select(state =>
        {
            var plate = new UILodgerStatusState();
            plate.Show(state);
            plate.ShowValue(who);
            plate.Tapped = plate.Explain;
            return plate;
        }));
        _states.Active = who.Feelings.Count > 0;
    }
}
