using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>
/// A state that a lodger is in, such as an illness: sign, name, what it is like, and how far it has got with him.
/// <code>_status.Show(lodger.Ailments[0]); _status.ShowValue(lodger);</code>
/// </summary>
public sealed class UILodgerStatusState : Plate
{
    readonly Picture _image = new Picture().Box(20, 18, 64, 64);
    readonly Strong _name = new();
    readonly Note _buffValue = new() { Bold = true }, _desc = new() { Wrap = true, Align = Place.TopLeft };
    readonly Bar _buffRect = new();
    CfgStateBuff? _cfgState;

    /// <param name="described">With what the state is like.</param>
    public UILodgerStatusState(bool described = false)
    {
        (_buffRect.Active, _desc.Active) = (false, described);
        Add(_image);
        Add(_name);
        Add(_buffValue.Pin(Place.TopRight, -24, 22));
        Add(_buffRect);
        Add(_desc);
    }

    public override string Says => _name.Text;
    /// <summary>As wide as its word.</summary>
    public float Snug => Math.Max(_buffRect.Active ? 320 : 0, 128 + Ink.Width(_name.Text, Ink.Strong, true));

    protected override Vector2 Natural => new(400, 100 + (_desc.Active ? _desc.HeightFor(Math.Max(1, (Given.X > 0 ? Given.X : 400) - 124)) + 8 : 0));

    /// <summary>What the state is about, and what helps.</summary>
    public void Explain() { if (_cfgState is { } state) Tooltip.Show(this, state.Name, GameTexts.ToColoredString(state.Help != "" ? state.Help : state.Desc)); }

    /// <summary>An id without a row is shown as it is.</summary>
    public void Show(string id)
    {
        Show(ConfigManager.Instance.GetCfgStateBuff(id));
        if (_name.Text == "") _name.Text = id;
    }

    public void Show(CfgStateBuff? row)
    {
        _cfgState = row;
        (_image.Source, _name.Text, _desc.Text) = (row?.rsrc ?? "", row?.Name ?? "", row?.Desc ?? "");
        _buffRect.Active = false;
        _buffValue.Text = "";
        Active = true;
        Changed();
    }

    /// <summary>How far the shown state has got with somebody; nothing for one that is only there or not.</summary>
    public void ShowValue(AgentLodgerData lodger)
    {
        if (_cfgState == null || lodger.GetStatusData(_cfgState.id) is not { maxVal: > 0 and var most, val: var value }) return;
        double ratio = value / (double)most;
        _buffRect.Active = true;
        _buffRect.Value = ratio;
        _buffRect.Tone = ratio <= 0.3 ? Pal.Brick : ratio < 0.7 ? Pal.Honey : Pal.Leaf;
        _buffValue.Text = $"{value}/{most}";
    }

    protected override void Follow()
    {
        base.Follow();
        // Beside two others only the sign and the bar have room.
        bool brief = Width < (_buffRect.Active ? 248 : 112 + Ink.Width(_name.Text, Ink.Strong, true));
        _image.At(brief && !_buffRect.Active ? (Width - _image.Width) / 2 : 20, 18);
        _name.Active = _buffValue.Active = !brief;
        _name.At(100, _buffRect.Active || _desc.Active ? 16 : (Height - _name.Height) / 2);
        // Where it would run into the name it stands behind the bar.
        float end = Ink.Width(_buffValue.Text, Ink.Note, true);
        bool narrow = !brief && _buffRect.Active && 112 + Ink.Width(_name.Text, Ink.Strong, true) + end > Width - 24;
        _buffValue.Pin(Place.TopRight, -24, narrow ? 54 : 22);
        _buffRect.Box(100, brief ? (Height - 20) / 2 : 62, Width - 124 - (narrow ? end + 12 : 0), 20);
        _desc.Box(100, _buffRect.Active ? 92 : 62, Width - 124, 0);
    }
}
