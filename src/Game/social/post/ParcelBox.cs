using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>The open box, in which the things of a parcel stand; at last the lid comes down and is sealed.</summary>
sealed class ParcelBox : Element
{
    const float Wide = 924, High = 440, Half = 220, Side = 124, Step = 181, First = 146;
    const float LidFalls = 1, LidFrom = -260, SealComes = 0.2f, Rests = 0.6f;

    readonly Thing[] things = new Thing[StaticData.MostInParcel];
    readonly Picture lid = new Picture("post/box-lid").Box(0, 0, Wide, High), seal = new Picture("post/seal").Sized(220, 220).Around(Place.Centre).At(462, 238);

    /// <param name="take">Takes the thing out again that was put in as the so-manieth.</param>
    public ParcelBox(Action<int> take)
    {
        SizeDelta = new(Wide, High);
        Add(new Picture("post/box-back").Box(0, 0, Wide, High));
        for (int i = 0; i < things.Length; i++)
        {
            int index = i;
            // Four stand behind, four before them in the gaps.
            Add(things[i] = new Thing { Tapped = () => take(index), Sound = "page", Hasty = true }.Sized(Side, Side).Around(Place.Centre).At(First + i % 4 * Step + (i < 4 ? 0 : Step / 2), i < 4 ? 128 : 182));
        }
        Add(new Picture("post/box-front").Box(0, Half, Wide, Half));
        Add(lid);
        Add(seal);
    }

    public void Open()
    {
        // Whoever has not waited for the seal packs the next one.
        App.Current.Clock.Cancel(this);
        this.KillTweens();
        Reach(0);
        lid.Active = seal.Active = false;
    }

    void Reach(float below) => this.Sized(Wide, High + below);

    public void Show(List<string> ids)
    {
        for (int i = 0; i < things.Length; i++)
        {
            bool fresh = i < ids.Count && things[i].Id != ids[i];
            things[i].Show(ids.ElementAtOrDefault(i) ?? "");
            if (!fresh) continue;
            things[i].Turn = GameManager.random.Next(-5, 6);
            if (!Motion.Less) Motion.PopIn(things[i], from: 0.6f);
        }
    }

    /// <param name="below">So much paper is free below it, and rolled up while the lid falls.</param>
    public void Seal(Action done, float below)
    {
        lid.Active = true;
        Motion.FadeIn(lid, LidFalls / 3);
        if (!Motion.Less)
        {
            lid.Position.Y += LidFrom;
            lid.MoveBy(0, -LidFrom, LidFalls, Ease.OutQuart);
            Reach(below);
            Tween.Number(this, below, 0, LidFalls, Reach, Ease.OutQuart);
        }
        Call(Stamp, LidFalls + 0.2f);
        Call(done, LidFalls + 0.2f + SealComes + Rests);
    }

    void Stamp()
    {
        seal.Active = true;
        AudioManager.PlayCustomAudioEffect("page");
        Motion.FadeIn(seal, SealComes);
        if (Motion.Less) return;
        seal.Scale = new(1.6f);
        seal.ScaleTo(1, SealComes, Ease.InQuart);
    }

    /// <summary>Stands there as it is, without a frame.</summary>
    sealed class Thing() : Control(shrinks: true)
    {
        Picture? picture;

        public string Id { get; private set; } = "";
        public override string Says => Tip?.Title ?? "";

        public void Show(string id)
        {
            if (picture == null) Stage.Add(picture = new Picture().Fill());
            Id = id;
            Active = id != "";
            var row = ConfigManager.Instance.GetCfgProp(id);
            picture.Source = row?.iconRes ?? "";
            Tip = row == null ? null : (row.Name, "点一下放回背包");
        }

        protected override void Paint(SkiaSharp.SKCanvas c) { }
    }
}
