using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>A facility or a piece of furniture at its place in the grid, with its lamps and the bananas that lie there.</summary>
public sealed class FacilityView : Sprite
{
    internal const string LampOn = "meishu/yinxiao/zhuangxiu/KaiDeng";
    /// <summary>A fridge of one's own.</summary>
    public const string Fridge = "RF200108";
    const string Gramophone = "AF4001", LampOff = "meishu/yinxiao/zhuangxiu/GuanDeng";

    readonly CfgAreaFacility? row;
    readonly CfgPropRoomFURN? piece;
    readonly List<Lamp> lights = [];
    FacilityDrop? drop;
    RepairSign? damage;
    readonly HoldArea? touch;
    float night;
    int health;
    /// <summary>Stands there instead of the picture.</summary>
    Figure? moves;

    public ApartmentDataFacilityData Data { get; }
    public string Id => Data.id;
    /// <summary>"column,row", with a direction and a storey behind for what has them.</summary>
    public string Pos => Data.pos;
    /// <summary>Where this computer remembers whether its lamps are lit.</summary>
    public string LightKey { get; init; }
    /// <summary>It is only tried on here: its lamps are lit at first, nobody carries it away, and but for lamps touches go to whoever stands behind it.</summary>
    public bool Tries { get; init { field = value; touch?.PassesBy = value && !HasSwitch; } }
    bool triedOff;

    public FacilityView(EnumArea area, string pos, string id) : this(area, new ApartmentDataFacilityData(id, pos, area, -1)) { }

    public FacilityView(EnumArea area, ApartmentDataFacilityData data)
    {
        Data = data;
        Name = data.id;
        LightKey = ApartmentData.LightKey(data);
        row = ConfigManager.Instance.GetCfgAreaFacility(data.id);
        piece = ConfigManager.Instance.GetCfgPropRoomFURN(data.id);
        if (row == null || ConfigManager.Instance.GetAreaMapData(area) is not { } map) { Log.Warning($"{data.id} has no place in {area}"); return; }
        Picture = row.iconRes;
        Flip = data.flip < 0;
        Put(GameMap.GetMapPosition(map, (data.posX, data.posY)));
        Shadow = row.tag > 2 ? -1 : 0;
        var size = FullSize / World.Unit;
        Add(touch = new HoldArea { Size = size, Centre = new(0, size.Y / 2), Tapped = OnClick, Held = OnFacilityDrag });
        for (int i = 0; i < row.lPos.Count; i++) Hang(i);
        if (piece?.action == 1) Add(new Blanket(this));
        if (Id == Gramophone) Add(new Tune { Depth = -1 }.At(0, size.Y));
    }

    /// <summary>What is only tried on keeps still.</summary>
    protected override void OnCreated()
    {
        if (Tries || piece == null) return;
        if (piece.audio != "") Add(new Hum(piece.audio));
        if (piece.skel == "") return;
        Size = FullSize;
        Add(moves = new Figure(piece.skel[(piece.skel.LastIndexOf('/') + 1)..]) { Flip = Flip, Shadow = Size.X * 0.44f });
        moves.Player?.Play(0, piece.ani);
        Picture = "";
    }

    /// <summary>Stands it on a point of the world, in the middle of its anchor's square.</summary>
    public void Put(Vector2 square)
    {
        Position = square - new Vector2(0, 0.25f);
        if (row?.offset is [var x, var y]) Position += new Vector2(Flip ? -(float)x : (float)x, (float)y) / 100;
        // What hangs on the wall or lies on the floor is behind all that stands.
        Depth = Position.Y + row?.tag switch { 1 => 40, 2 => 30, _ => 0 } + (float)(ConfigManager.Instance.GetCfgFacilityBase(Id)?.offsetZ ?? 0);
    }

    public bool HangsOnWall => row?.tag == 2;
    public bool LiesOnFloor => row?.tag == 1;

    /// <summary>Shows the bananas that the model has for it now, and how much it still bears.</summary>
    /// <param name="happens">The player sees it happen; otherwise it has been so when he came.</param>
    public void Refresh(bool happens = false)
    {
        if (happens && Data.hp < health) Shake();
        health = Data.hp;
        if (Data.drop > 0 && drop is not { Exists: true })
        {
            Add(drop = new FacilityDrop(this));
            if (happens) drop.Fall(Position.X < 0 ? 1 : -1);
        }
        else if (Data.drop <= 0 && drop != null)
        {
            drop.Go(happens);
            drop = null;
        }
        drop?.Refresh();

        bool broken = Data.IsBroken && GameManager.SelfSave;
        if (broken != (damage != null))
        {
            damage?.Parent?.Destroy();
            damage = broken ? new RepairSign(Data) : null;
            if (damage != null) Add(LockSign.Stand(0, FullSize.Y / World.Unit + 0.6f, damage));
        }
        damage?.Refresh();
        LetBy();
    }

    /// <summary>What does nothing when it is touched leaves the touch to whoever stands behind it; a lamp can only be switched when it is dark.</summary>
    void LetBy() { if (!Tries) touch?.PassesBy = damage == null && Id is not (Gramophone or Fridge) && !(HasSwitch && night > 0); }

    // ---- lamps ------------------------------------------------------------------------------------

    public bool HasSwitch => Data.config?.switchTag == 1;
    /// <summary>In another house nothing has been switched.</summary>
    public bool IsLit => Tries ? !triedOff : (GameManager.SelfSave ? App.Current.Settings.Get(LightKey, Unswitched) : Unswitched) == 1;
    int Unswitched => Data.config?.switchState is null or 0 ? 1 : 0;

    void Hang(int i)
    {
        var light = new Lamp(row!.lName.ElementAtOrDefault(i) ?? "", Numbers(row.lColors, i) is [_, var full, ..] ? full : 1);
        light.Position = new Vector2((float)row.lPos[i][0] * (Flip ? -1 : 1), (float)row.lPos[i][1]) / 100;
        if (Numbers(row.lScales, i) is [var wide, var high, ..]) light.Scale = new(wide, high);
        light.Floor = light.Position.Y * World.Unit;
        // Its glow lies on what stands behind it, not like fog on faces before it.
        light.Layer = RenderLayer.Normal;
        lights.Add(light);
        Add(light);
    }

    static float[] Numbers(List<string> texts, int i) =>
        i < texts.Count ? [.. texts[i].Split(',', StringSplitOptions.RemoveEmptyEntries).Select(t => float.Parse(t, System.Globalization.CultureInfo.InvariantCulture))] : [];

    /// <summary>How dark it is around it, 0 to 1.</summary>
    public void Shine(float strength)
    {
        night = strength;
        LetBy();
        foreach (var light in lights) light.Shine(IsLit ? strength : 0);
    }

    // ---- touches ----------------------------------------------------------------------------------

    public void OnClick()
    {
        if (piece is { audio1: not "" }) AudioManager.PlaySmall(piece.audio1);
        if (piece is { click: not "" } && moves?.Player?.Play(0, piece.click, loop: false) != null) moves.Player.Queue(0, piece.ani);
        else if (piece is { click1: not "" }) moves?.Player?.Play(1, piece.click1, loop: false);
        this.FinishTweens(Tweened.Scale);
        if (Id == Gramophone) this.ScaleTo(1.2f, 0.25f, Ease.OutBack).Loop(2, LoopKind.BackAndForth);
        else this.PunchScale(0.04f, 0.25f);
        if (damage != null) { UIReformFix.Ask(Data); return; }
        if (Id == Fridge && !Tries && GameManager.SelfSave) (Parent as AreaRoom)?.OnFridgeClick();
        if (Id == Gramophone)
        {
            AudioManager.ChangeBGM();
            if (AudioManager.PlayMusicVolume == 0) UIManager.ShowHint("设置中音乐未开启", 3);
        }
        if (!HasSwitch || night == 0 || lights.Count == 0 || !GameManager.SelfSave) return;
        if (Tries) triedOff = !triedOff; else App.Current.Settings.Set(LightKey, IsLit ? 0 : 1);
        AudioManager.PlayCustomAudioEffect(IsLit ? LampOn : LampOff);
        Shine(night);
    }

    /// <summary>A long touch picks it up: the editor takes over.</summary>
    void OnFacilityDrag()
    {
        if (GameManager.SelfSave && !Tries && !UIManager.InTutorial && Site.MayLift(Data)) (Parent as AreaScene)?.PickUp(this);
    }

    /// <summary>Somebody rams it.</summary>
    public void Shake()
    {
        this.FinishTweens(Tweened.Turn);
        this.ShakeTurn(5, 0.2f, 30);
    }
}

/// <summary>What a piece lets be heard as long as it stands there, but not under panels and games.</summary>
sealed class Hum(string sound) : Node
{
    readonly SoundSource? source = App.Current.Sounds.Source(sound);

    protected override void OnActivated()
    {
        source?.Loop = true;
        source?.Play();
    }

    protected override void OnDeactivated() => source?.Stop(0.3f);

    protected override void Tick()
    {
        if (UIManager.IsBusy) source?.Pause(); else source?.Resume();
    }
}

/// <summary>Notes drift away from what plays, as long as the music is on.</summary>
sealed class Tune() : Particles(new Spray("particles/note")
{
    Rate = 0.9f,
    Most = 3,
    Box = new(40, 20),
    Life = 2.4f,
    Speed = (34, 56),
    Direction = (-80, -35),
    Size = (1, 1.4f),
    Turn = (-10, 10),
    Spin = 5,
    Colours = [Pal.Honey.Base, SKColors.White],
    FadeOut = 0.6f,
})
{
    protected override void Tick()
    {
        base.Tick();
        Colour = SKColors.White.WithAlpha((byte)(AudioManager.PlayMusicVolume > 0 ? 255 : 0));
    }
}
