using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>The photo studio: a backdrop, one or two lodgers and a few things are put on a board, then the camera looks at it.</summary>
public sealed partial class UIPhotographyStudio : Panel<UIPhotographyStudio>
{
    const int Lodgers = 0, Backdrops = 1, Things = 2;
    const float Slides = 0.4f, Flashes = 0.2f;

    PhotoAddData? _taken;
    /// <summary>How the board looked on the last photo, and the number of that.</summary>
    (string Board, int Photo) _seen = ("", 0);
    bool _shooting, _flashed;

    static ConfigManager Tables => ConfigManager.Instance;

    protected override void Begin()
    {
        _board.Clear();
        _shooting = false;
        Aim(false, 0);
        _tabs.Selected = Lodgers;
        _choice.Offset = default;
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen<PhotoAddData>(EnumEvent.OnServiceCallPhotoResult, OnServicePhotoAddCall);
        this.Listen<string>(EnumEvent.OnPHOSelectPanelItem, id => _board.Select(_board.People.FirstOrDefault(who => who.Part.id == id)));
        this.Listen(EnumEvent.OnSwitchChange, ShowCells);
    }

    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        EventController.Invoke(EnumEvent.OnPhotoOver);
    }

    public override void Refresh()
    {
        // A full album is known before the first photo.
        if (GameManager.selfGame._photo == null) GameManager.network.PhotoGet();
        GameManager.selfGame._switchData.CheckRecipe(Opens.Backdrop, ShowCells);
        ShowCells();
    }

    // ---- what there is to choose from ---------------------------------------------------------------

    void ShowPage()
    {
        _board.Select(null);
        _choice.Offset = default;
        ShowCells();
    }

    void ShowCells()
    {
        int page = _tabs.Selected;
        _count.Text = page switch { Lodgers => $"已选择住客: {_board.People.Count()}/{PhotoPartDto.MostLodgers}", Things => $"装饰摆放数量: {_board.Things.Count()}/{PhotoPartDto.MostThings}", _ => "" };
        _cells.Refill(page == Lodgers
            ? GameManager.selfGame.Apartment.GetAllLiveInLodgers().OrderBy(l => l.templateID).Select(Person)
            : Tables._cfgPhotography.Where(row => row.IsBackground == (page == Backdrops) && row.IsOwned).Select(Thing)
                .Append(new PhotoCell(new Picture("signs/plus"), "道具铺", () => UIPhotoDecoration.Show()) { Picked = false }));
        _cells.Arrange();
        _choice.Content.Size = _cells.Size;
        _nobody.Active = !(_choice.Active = _cells.Children.Count > 0);
    }

    PhotoCell Person(AgentLodgerData lodger)
    {
        var face = new LodgerPicture { Touchable = false };
        face.Show(lodger.LodgerConfig);
        return Cell(lodger.template, face, lodger.Name);
    }

    PhotoCell Thing(CfgPhotography row) => Cell(row.id, row.IsBackground ? new Print(row.iconRes) : new Picture(row.iconRes), row.Name);

    PhotoCell Cell(string id, Element face, string name) =>
        new(face, name, () => ClickSelectItem(id)) { Selected = _board.Selected?.Part.id == id, Picked = _board.Has(id), Alpha = IsTaken(id) ? 0.5f : 1 };

    /// <summary>Stands beside the one for whom somebody else is looked for.</summary>
    bool IsTaken(string id) => _board.Selected is { IsPerson: true } chosen && chosen.Part.id != id && _board.People.Any(who => who.Part.id == id);

    void ClickSelectItem(string id)
    {
        int page = _tabs.Selected;
        if (page == Backdrops) _board.Backdrop = _board.Backdrop == id ? "" : id;
        // Nobody stands there twice.
        else if (page == Lodgers && _board.Has(id)) return;
        else if (_board.Selected is { } chosen && chosen.IsPerson == (page == Lodgers)) _board.Replace(chosen, id);
        else if (page == Lodgers)
        {
            if (!_board.AddPerson(id)) UIManager.ShowHint("可上场的角色数量已达上限", 3);
        }
        else if (!_board.AddThing(id)) UIManager.ShowHint("可摆放的装饰数量已达上限", 3);
        ShowCells();
    }

    /// <summary>The page with what could stand in its place opens by itself.</summary>
    void OnSelect()
    {
        if (_board.Selected is { } item) _tabs.Selected = item.IsPerson ? Lodgers : Things;
        ShowCells();
    }

    // ---- taking the photo -----------------------------------------------------------------------------

    void Aim(bool on, float seconds)
    {
        _board.Select(null);
        _board.Touchable = !on;
        _stage.MoveToY(on ? InView : OnWork, seconds, Ease.OutCubic);
        _sheet.MoveToY(on ? Engine.View.Seen.Bottom : SheetTop, seconds, on ? Ease.InSine : Ease.OutSine);
        _aiming.Active = _finder.Active = on;
        if (!on) return;
        Motion.PopIn(_finder, seconds, from: 1.1f);
        Motion.FadeIn(_aiming, seconds);
    }

    protected override void OnWindowChange()
    {
        if (!_aiming.Active) return;
        _sheet.KillTweens();
        _sheet.Position.Y = Engine.View.Seen.Bottom;
    }

    void OnStartToDecorate() => Aim(false, Slides);

    void OnStartToCut()
    {
        if (IsReady()) Aim(true, Slides);
    }

    bool IsReady()
    {
        bool people = _board.People.Any(), backdrop = _board.Backdrop != "";
        if (people && backdrop) return true;
        UIManager.ShowHint(people ? "还没选背景" : backdrop ? "还没选住客" : "未选择拍摄的角色和背景", 3);
        _tabs.Selected = people ? Backdrops : Lodgers;
        ShowPage();
        return false;
    }

    void OnCut()
    {
        if (_shooting || !IsReady()) return;
        if (GameManager.selfGame._photo?.Count >= PhotoAddData.Most) { UIManager.ShowHint("相册满了，先丢掉几张吧"); return; }
        (_taken, _shooting, _flashed) = (null, true, false);
        AudioManager.PlayAudioEffect(AudioNameEnum.Paizhao);
        GameManager.network.PhotoAdd(_board.Parts);
        _flash.Begin(Flashes, () =>
        {
            _flashed = true;
            ShowResult();
        });
        EventController.Invoke(EnumEvent.OnPhotoOver);
    }

    void OnServicePhotoAddCall(PhotoAddData photo)
    {
        _taken = photo;
        ShowResult();
    }

    /// <summary>Once for each photo, whichever comes last: the end of the flash or the server's answer.</summary>
    void ShowResult()
    {
        if (!_flashed) return;
        _shooting = false;
        if (_taken is not { pno: >= 0 } photo) return;
        (_taken, _flashed, _seen) = (null, false, (Json.Write(_board.Parts), photo.pno));
        Aim(false, 0);
        UIPhotographyResult.Show((photo, true));
    }

    /// <summary>The album has a photo of it.</summary>
    bool IsKept => Json.Write(_board.Parts) == _seen.Board && GameManager.selfGame._photo?.Exists(p => p.pno == _seen.Photo) == true;

    void OnCloseClick()
    {
        if (_aiming.Active) OnStartToDecorate();
        else if (_board.IsEmpty || IsKept) Close();
        else MessageBox.Ask("是否取消本次拍摄", "摆好的人和东西会各自回去。", "取消拍摄", Close);
    }
}
