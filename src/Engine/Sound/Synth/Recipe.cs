using System.Text.Json.Nodes;

namespace Lamplight.Engine.Synth;

/// <summary>An effect: layers of voices, each played at written moments or scattered over the length.</summary>
static class Recipe
{
    public static IEnumerable<Clip> Render(JsonObject text, Studio studio)
    {
        var turns = text["turns"] is JsonArray a ? a.Select(x => x!.GetValue<double>()).ToArray() : [0.0];
        for (uint turn = 0; turn < turns.Length; turn++)
        {
            using var mix = Turn(text, studio, turns[turn], turn);
            yield return mix.Finish(text, -18);
        }
    }

    static Mix Turn(JsonObject text, Studio studio, double up, uint turn)
    {
        double loop = text.Num("loop", 0), tail = 0;
        var hits = new List<(Voice Voice, double Hertz, double Length, uint Seed, int At, double Gain, double Pan)>();
        uint seed = 17 + turn * 101;
        foreach (var node in (JsonArray)text["layers"]!)
        {
            var layer = (JsonObject)node!;
            var voice = studio.Voice(layer);
            var chance = new Dice(seed += 7919);
            double length = layer.Num("length", 0.2), pan = layer.Num("pan", 0);
            void Hit(double pitch, double at, double gain, double side)
            {
                double hertz = Pitch.Hertz(pitch + up);
                hits.Add((voice, hertz, length, seed += 31, (int)(at * Clip.Rate), gain * voice.Gain, side));
                tail = Math.Max(tail, at + voice.Frames(hertz, length) / (double)Clip.Rate);
            }
            if (layer["scatter"] is JsonArray s)   // [a second, semitones around, decibels around, until]
            {
                double pitch = Pitch.Parse(layer.Str("pitch", "C4")), until = s.Count > 3 ? s[3]!.GetValue<double>() : loop;
                int count = (int)Math.Round(s[0]!.GetValue<double>() * until);
                for (int i = 0; i < count; i++)
                    Hit(pitch + chance.Around(s[1]!.GetValue<double>()), layer.Num("at", 0) + (i + chance.Next() * 0.95) * until / count,
                        Gain.Linear(chance.Around(s[2]!.GetValue<double>())), pan + chance.Around(layer.Num("wide", 0.5)));
            }
            else foreach (var token in layer.Str("play", "C4@0").Split(' ', StringSplitOptions.RemoveEmptyEntries))
            {   // pitch@second*gain
                var parts = token.Split('@', '*');
                Hit(Pitch.Parse(parts[0]), double.Parse(parts[1]), parts.Length > 2 ? double.Parse(parts[2]) : 1, pan);
            }
        }
        var mix = new Mix((int)((loop > 0 ? loop : tail + 0.02 + text.Num("room", 0.12) * 4 * text.Num("space", 0.5)) * Clip.Rate), loop > 0);
        float[] paper = [];
        foreach (var (voice, hertz, length, hitSeed, at, gain, pan) in hits) mix.Add(voice.Render(hertz, length, hitSeed, ref paper), at, gain, pan, voice.Send);
        return mix;
    }
}
