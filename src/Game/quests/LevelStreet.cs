using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>The house has reached a level, seen from the street: one more window is lit, those who live there lean out and wave, and the medal is hung over the door.</summary>
public sealed class LevelStreet : Prelude
{
    /// <summary>Seconds after which the window is lit, the first one looks out, the next one, the medal falls, and the things come.</summary>
    const float Lit = 0.5f, Out = 0.9f, Next = 0.12f, Falls = 1.7f, Ends = 2.8f;
    /// <summary>How high somebody is, how much of him leans out, and the room for it over a sill.</summary>
    const float Tall = 250, Seen = 158, Room = 220;
    const float Medal = 136, Door = 1262, Drop = 180;
    /// <summary>So far the street rises when the things lie before it.</summary>
    const float Gives = 250;
    /// <summary>She stands before the door already: the street is drawn with her.</summary>
    const string AtDoor = "L037";

    /// <summary>Middle of the sill: the newly lit window, then the others.</summary>
    static readonly (float X, float Y)[] sills = [(600, 1036), (387, 1036), (814, 1230), (387, 1230), (814, 1036), (820, 1442), (392, 1438)];

    readonly Element street = new Element().Fill();
    readonly Picture window = new Picture("opening/lit-window").Box(515, 901, 170, 142);
    readonly List<UIAgentInfo> people = [];
    readonly LevelMedal medal;

    public LevelStreet(int level)
    {
        Add(street);
        street.Add(new WidePicture("pictures/title"));
        street.Add(window);
        foreach (var (lodger, (x, y)) in GameManager.selfGame.Apartment.GetAllLiveInLodgers().Where(l => l.template != AtDoor).OrderBy(_ => GameManager.random.Next()).Zip(sills))
        {
            var who = new UIAgentInfo().Show(AgentType.Lodger, lodger.template).Box((Room - Tall) / 2, Seen, Tall, Tall);
            who.PlaySkel("jichu/zhaohu");
            people.Add(who);
            street.Add(new Element { Clips = true, TakesTouch = false }.Box(x - Room / 2, y - Room, Room, Room));
            street.Children[^1].Add(who);
        }
        street.Add(medal = new LevelMedal { Level = level }.Sized(Medal, Medal).Around(Place.Centre).At(View.Width / 2 + 60, Door));
    }

    protected override float Spill => View.Seen.Width;

    /// <summary>Beside the things the pavement goes on.</summary>
    protected override void Draw(SKCanvas canvas, float alpha)
    {
        float end = street.Position.Y + View.Height - 1;
        foreach (var (part, from, to) in new[] { ("-left", View.Seen.Left, 0), ("", 0, View.Width), ("-right", View.Width, View.Seen.Right) })
            TravelStage.GoOn(canvas, "pictures/title" + part, new(from, end, to, View.Seen.Bottom), alpha);
    }

    protected override float Length => Ends;
    protected override bool Opaque => true;

    protected override void Show(float time, float before)
    {
        if (before < Lit && time >= Lit) AudioManager.PlayCustomAudioEffect(FacilityView.LampOn);
        if (before < Falls && time >= Falls) AudioManager.PlayAudioEffect(AudioNameEnum.Lingdang);
        window.Alpha = Part(time, Lit, 0.12f);
        for (int i = 0; i < people.Count; i++) people[i].Position.Y = Room - Seen * Ease.OutBack.At(Part(time, Out + i * Next, 0.35f));
        medal.Alpha = Part(time, Falls, 0.08f);
        medal.Position.Y = Door - Drop * (1 - Ease.OutBounce.At(Part(time, Falls, 0.6f)));
        street.Position.Y = -Gives * Ease.InOutCubic.At(Part(time, Ends, 0.4f));
    }

    static float Part(float time, float from, float length) => Math.Clamp((time - from) / length, 0, 1);
}
