using Lamplight.Engine;
using Lamplight.Game.Ui;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>The clerks side by side, to go from one to the other.</summary>
sealed class ClerkStrip() : Scroll(horizontal: true, vertical: false)
{
    const float Side = 164, Step = 184, Edge = 46;

    readonly List<Face> faces = [];
    public required Action<AgentClerkData> OnTap { get; init; }

    public void Reload(IReadOnlyList<AgentClerkData> clerks, string chosen)
    {
        while (faces.Count < clerks.Count)
        {
            var face = new Face().Box(Edge + faces.Count * Step, 14, Side, 184);
            face.Tapped = () => OnTap(face.Clerk);
            faces.Add(face);
            Add(face);
        }
        for (int i = 0; i < faces.Count; i++)
        {
            faces[i].Active = i < clerks.Count;
            if (i < clerks.Count) faces[i].Show(clerks[i], clerks[i].gID == chosen);
        }
        Content.Size = new(2 * Edge + clerks.Count * Step - (Step - Side), Height);
        Tighten();
    }

    /// <summary>Brings somebody into sight.</summary>
    public void Look(int index) => Offset = new(Edge + index * Step + Side / 2 - Width / 2, 0);

    sealed class Face : Plate
    {
        readonly UIAgentInfo figure = new UIAgentInfo().Box(12, 8, 140, 148);
        readonly Level level = new Level().Fill();

        public Face()
        {
            Body = Body.Flat;
            Add(figure);
            Add(level);
        }

        public AgentClerkData Clerk { get; private set; } = null!;
        public override string Says => Clerk?.Name ?? "";

        public void Show(AgentClerkData clerk, bool chosen)
        {
            if (Clerk != clerk) figure.Show(AgentType.Clerk, clerk.gID);
            (Clerk, Selected, level.Text) = (clerk, chosen, $"{clerk._level}级");
            var tone = Ui.Cell.ToneOf(clerk.ClerkConfig!.Quality);
            Tone = new(tone.Dark, tone.Base, tone.Light);
        }

        sealed class Level : Part
        {
            public string Text { get; set => Show(ref field, value); } = "";
            protected override void Paint(SKCanvas c) => Ink.Rimmed(c, Text, Width / 2, Height - 22, Ink.Note, Pal.Ink);
        }
    }
}
