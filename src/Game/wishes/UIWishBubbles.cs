using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Before the lodger who wishes for something: the player carries it to him.</summary>
public sealed class UIWishBubbles : Panel<UIWishBubbles, string>
{
    const float Top = 1360;

    readonly Strong _title = new();
    readonly Note _hint = new();
    Closeup _closeup = null!;
    Shelf _items = null!;

    WishTaskData? Wish => GameManager.game._wishTasks.Find(w => w.Key == What && w.st == WishTaskData.Open);
    AgentLodgerData? Lodger => Wish is { } wish ? GameManager.game.Apartment.LodgerGet(wish.lid, true) : null;

    protected override Element View()
    {
        var sheet = new Sheet(Top)
        {
            new Row { _title, new Space(), _hint },
            new Heading("心愿礼物"),
            (_items = new Shelf { OnTap = _ => UIManager.ShowHint(_hint.Text), OnLift = () => _closeup.Aside = true,
                OnOver = at => _closeup.Light(at), OnDrop = (_, at) => Give(at), OnEnd = EndDrag }),
        };
        return _closeup = new Closeup(sheet) { new FullWindow { Round.ToLeave(Close) } };
    }

    protected override void Begin() => _closeup.Top = Top;

    public override void Refresh()
    {
        if (Wish is not { } wish || Lodger is not { } lodger) { Gone(); return; }
        string then = ConfigManager.Instance.GetCfgLodger(wish.tid) is { } other ? $"{lodger.LodgerConfig.Pronoun}就去送给{other.Name}" : "心愿就实现了";
        (_title.Text, _hint.Text) = (wish.Row.Name, $"拖到{lodger.Name}身上，{then}");
        _items.Show([.. wish.Needs.Select(n => new PropData(n.Key, n.Value))], []);
    }

    protected override void Tick()
    {
        // Somebody has moved out, or the two have found the way by themselves.
        if (Lodger is not { } lodger)
        {
            if (GameManager.network.LoginDone) Close();
            return;
        }
        lodger._stateMachine.MovePause();
        if (People.Find(lodger) is { } figure) _closeup.Follow(figure);
        else if (_closeup.HasLost(lodger)) Close();
    }

    void EndDrag()
    {
        _closeup.Light(default);
        _closeup.Aside = false;
    }

    bool Give(Vector2 at)
    {
        if (!_closeup.IsOver(at) || Wish is not { } wish) return false;
        GameManager.network.WishTaskFinish(wish.Key, done: Close);
        return true;
    }
}
