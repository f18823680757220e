using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>The album, open at the photos of the studio.</summary>
public sealed class UIAlbum() : AlbumPanel<UIAlbum>(Studio);

/// <summary>The album, open at the snapshots.</summary>
public sealed class UICollectionAlbum() : AlbumPanel<UICollectionAlbum>(Snapshots);

/// <summary>All photos: those of the studio, and what the player's own camera has seen. The oldest come first, but the album opens at the newest.</summary>
public abstract class AlbumPanel<TSelf>(int first) : Panel<TSelf> where TSelf : AlbumPanel<TSelf>
{
    protected const int Studio = 0, Snapshots = 1;
    const int Across = 2;
    const float Wide = 440;

    Tabs _tabs = null!;
    GridView<AlbumCell> _scroll = null!;
    Empty _noPhotos = null!, _noSnapshots = null!;
    List<PhotoAddData> _photos = [];
    string[] _fs = [];

    protected override Element View() => new Window("相册")
    {
        (_tabs = new Tabs("合影", "随手拍") { OnSelect = OpenPage }),
        (_scroll = new GridView<AlbumCell>(Across, () => new AlbumCell(Wide)) { OnFill = OnScrollUpdate, OnTap = cell => cell.Open() }),
        (_noPhotos = new Empty("还没有合影", "去照相馆，请大家站好", "photo/empty-album")),
        (_noSnapshots = new Empty("还没有拍过照", "看到有意思的，就按下快门", "photo/empty-screenshots")),
        new Foot("album"),
    };

    protected override void Begin() => OpenPage(first);

    /// <summary>At its end, whatever was looked at before.</summary>
    void OpenPage(int page)
    {
        _tabs.Selected = page;
        _scroll.Reload(0);
        ShowPage();
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(ShowPage, EnumEvent.OnPhotoAll, EnumEvent.OnServiceCallPhotoResult);
    }

    public override void Refresh()
    {
        GameManager.network.PhotoGet();
        ShowPage();
    }

    void ShowPage()
    {
        bool studio = _tabs.Selected == Studio;
        _photos = GameManager.selfGame._photo ?? [];
        _fs = Snapshot.All;
        int count = studio ? _photos.Count : _fs.Length;
        bool grows = count > _scroll.Count;
        _scroll.Reload(count);
        // The newest is looked for first.
        if (grows) _scroll.ScrollTo(count - 1);
        _scroll.Active = count > 0;
        _noPhotos.Active = studio && count == 0 && GameManager.selfGame._photo != null;
        _noSnapshots.Active = !studio && count == 0;
    }

    void OnScrollUpdate(AlbumCell cell, int index)
    {
        if (_tabs.Selected == Studio) cell.Show(_photos[index]); else cell.Show(_fs[index]);
    }

    /// <summary>One photo of either kind.</summary>
    sealed class AlbumCell : Element
    {
        readonly StudioPhoto _studio = new StudioPhoto { Radius = 6 }.Fill();
        readonly Snapshot _snapshot = new Snapshot { Fit = Fit.Cover }.Fill();
        readonly PhotoPaper _paper;

        public AlbumCell(float wide)
        {
            Add(_paper = new PhotoPaper(new Element { _studio, _snapshot }, wide, PhotoPlace.Height / PhotoPlace.Width) { Touchable = false });
            Size = _paper.Size;
        }

        public Action Open { get; private set; } = () => { };

        public void Show(PhotoAddData photo)
        {
            var day = TimeData.FromMs(photo.gms);
            Show(true, PhotoThings.DateOf(day.Month, day.Day), () => UIPhotographyResult.Show((photo, false)));
            _studio.Show(photo);
        }

        public void Show(string file)
        {
            Show(false, Snapshot.DateOf(file), () => UICollectionPhoto.Show(file));
            _snapshot.File = file;
        }

        void Show(bool studio, string date, Action open)
        {
            (_studio.Active, _snapshot.Active, _paper.Date, Open) = (studio, !studio, date, open);
        }
    }
}
