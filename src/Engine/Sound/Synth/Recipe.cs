using System.Text.Json.Nodes;

namespace Lamplight.Engine.Synth;

/// <summary>An effect: layers of voices, each played at written moments or scattered over the length.</summary>
static class Recipe
{
    public static List<Clip> Render(JsonObject text, Studio studio)
    {
        var turns = text["turns"] is JsonArray a ? a.Select(x => x!.GetValue<double>()).ToArray() : [0.0];
        return turns.Select((up, i) => Turn(text, studio, up, (uint)i)).ToList();
    }

    static Clip Turn(JsonObject text, Studio studio, double up, uint turn)
    {
        double loop = text.Num("loop", 0), tail = 0;
        var hits = new List<(float[] Sound, int At, double Gain, double Pan, double Send)>();
        uint seed = 17 + turn * 101;
        foreach (var node in (JsonArray)text["layers"]!)
        {
            var layer = (JsonObject)node!;
            var voice = studio.Voice(layer);
            var chance = new Dice(seed += 7919);
            double length = layer.Num("length", 0.2), pan = layer.Num("pan", 0);
            void Hit(double pitch, double at, double gain, double side)
            {
                var sound = voice.Render(Pitch.Hertz(pitch + up), length, seed += 31);
                hits.Add((sound, (int)(at * Clip.Rate), gain * voice.Gain, side, voice.Send));
                tail = Math.Max(tail, at + sound.Length / (double)Clip.Rate);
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
        foreach (var (sound, at, gain, pan, send) in hits) mix.Add(sound, at, gain, pan, send);
        return mix.Finish(text, -18);
    }
}
