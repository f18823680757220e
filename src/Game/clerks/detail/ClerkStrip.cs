using Lamplight.Engine;
using Lamplight.Game.Ui;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>The clerks side by side, to go from one to the other.</summary>
sealed class ClerkStrip : ListView<ClerkStrip.Face>
{
    IReadOnlyList<AgentClerkData> clerks = [];
    string chosen = "";

    public ClerkStrip(Action<AgentClerkData> tapped) : base(sideways: true)
    {
        (Gap, Padding) = (20, 46);
        OnFill = (face, i) => face.Show(clerks[i], clerks[i].gID == chosen);
        OnTap = face => tapped(face.Clerk);
    }

    public void Reload(IReadOnlyList<AgentClerkData> clerks, string chosen)
    {
        (this.clerks, this.chosen) = (clerks, chosen);
        Reload(clerks.Count);
    }

    internal sealed class Face : Plate
    {
        readonly UIAgentInfo figure = new UIAgentInfo().Box(12, 8, 140, 148);
        readonly Level level = new Level().Fill();

        public Face()
        {
            Body = Body.Flat;
            this.Sized(164, 184);
            Add(figure);
            Add(level);
        }

        public AgentClerkData Clerk { get; private set; } = null!;
        public override string Says => Clerk?.Name ?? "";

        public void Show(AgentClerkData clerk, bool chosen)
        {
            if (Clerk != clerk || figure.Who?.Idle != ClerkLook.StandOf(clerk)) figure.Show(AgentType.Clerk, clerk.gID);
            (Clerk, Selected, level.Text) = (clerk, chosen, $"{clerk._level}级");
            var tone = Cell.ToneOf(clerk.ClerkConfig!.Quality);
            Tone = new(tone.Dark, tone.Base, tone.Light);
        }

        sealed class Level : Part
        {
            public string Text { get; set => Show(ref field, value); } = "";
            protected override void Paint(SKCanvas c) => Ink.Rimmed(c, Text, Width / 2, Height - 22, Ink.Note, Pal.Ink);
        }
    }
}
