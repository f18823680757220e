using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>Looks of which one is worn. A touch shows one, the button takes it.</summary>
/// <param name="isWorn">Said of the one that is worn already.</param>
/// <param name="perch">What each stands on in its cell.</param>
public abstract class LookPanel<TSelf>(AgentType kind, string title, string take, string isWorn, string perch = "") : Panel<TSelf> where TSelf : LookPanel<TSelf>
{
    const int Columns = 3;

    protected readonly UIAgentInfo _figure = new();
    readonly List<LookCell> _cells = [];
    Button _btnTake = null!;
    string _chosen = "";

    protected static GameData Own => GameManager.selfGame;

    protected abstract IEnumerable<string> Ids { get; }
    protected abstract string Worn { get; }
    /// <summary>The chosen one, large.</summary>
    protected abstract IEnumerable<Element> Head { get; }
    protected abstract void ShowTexts(string id);
    protected abstract void Take(string id);

    protected override Element View()
    {
        var window = new Window(title, 940);
        foreach (var part in Head) window.Add(part);
        foreach (var ids in Ids.Chunk(Columns))
        {
            var row = new Row(16).Centred();
            foreach (var id in ids)
            {
                _cells.Add(new LookCell(kind, id, perch) { Tapped = () => Choose(id) });
                row.Add(_cells[^1]);
            }
            window.Add(row);
        }
        window.Add((_btnTake = new Button(take, () => Take(_chosen), Kind.Main).Sized(420, 112)).Centred());
        return window;
    }

    protected override void Begin() => _chosen = Ids.Contains(Worn) ? Worn : Ids.First();

    void Choose(string id)
    {
        _chosen = id;
        Refresh();
    }

    public override void Refresh()
    {
        _figure.Show(kind, _chosen);
        ShowTexts(_chosen);
        foreach (var cell in _cells) cell.Show(cell.Name == _chosen, cell.Name == Worn, IsOpen(cell.Name));
        _btnTake.Why = !IsOpen(_chosen) ? "还没有得到，去神灯宝藏的灯铺看看吧" : _chosen == Worn ? isWorn : null;
    }

    static bool IsOpen(string id) => Own._switchData.IsTargetSwitchUnlocked(id);

    /// <summary>A look to choose: worn, owned, or still in a shop.</summary>
    sealed class LookCell : Control
    {
        readonly UIAgentInfo who;
        bool selected, used, open = true;

        public LookCell(AgentType type, string id, string perch) : base(shrinks: true)
        {
            Name = id;
            Stage.Add(new Picture(perch).Pin(Place.Bottom, 0, -14).Sized(200, 84));
            Stage.Add(who = new UIAgentInfo().Show(type, id).Pin(Place.Top, 0, 20).Sized(220, perch == "" ? 214 : 170));
        }

        protected override Vector2 Natural => new(264, 252);

        public void Show(bool selected, bool used, bool open)
        {
            (this.selected, this.used, this.open) = (selected, used, open);
            who.View.Colour = open ? SKColors.White : new SKColor(150, 150, 165, 170);
            Changed();
        }

        protected override void Paint(SKCanvas c)
        {
            var r = Lift(c, 30);
            Ink.Fill(c, r, 30, Pal.Mix(selected ? Pal.Honey.Light : Pal.Cream.Light, Pal.Sand.Light, Sunk));
            Ink.Rim(c, r, 30, Pal.Ink);
            if (used) Ink.Tick(c, r.Right - 34, 36);
            if (!open) Ink.Padlock(c, r.Right - 36, 36, Pal.Ink);
        }
    }
}
