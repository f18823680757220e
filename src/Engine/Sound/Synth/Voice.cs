using System.Numerics;
using System.Text.Json.Nodes;

namespace Lamplight.Engine.Synth;

/// <summary>One instrument or throat. Kinds: tone, fm, pluck, struck, noise, throat.</summary>
sealed class Voice
{
    const int Rate = Clip.Rate, Step = 32;   // filters and pitch are led anew every 32 samples

    readonly string kind;
    readonly double attack, decay, sustain, release, detune, breath, ratio, depth, fade, soft, knock, size, quality, grain;
    readonly bool rings;
    readonly double[] vibrato, tremolo;
    readonly Line bend, low, high, band;
    readonly double[] harmonics;
    readonly double[][] modes;
    readonly string vowels;
    public readonly double Gain, Pan, Send, Hold, Strum;

    public Voice(JsonObject o)
    {
        kind = o.Str("kind", "tone");
        attack = Math.Max(o.Num("attack", 0.005), 0.001); decay = o.Num("decay", 0.3); sustain = o.Num("sustain", 0.7); release = Math.Max(o.Num("release", 0.08), 0.004);
        detune = o.Num("detune", 0); breath = o.Num("breath", 0); ratio = o.Num("ratio", 1); depth = o.Num("depth", 1); fade = o.Num("fade", 0.2);
        soft = o.Num("soft", 2500); knock = o.Num("knock", 0); size = o.Num("size", 1); quality = o.Num("q", 1); grain = o.Num("grain", 0);
        rings = o.Num("rings", 0) > 0;
        vibrato = o.Nums("vibrato"); tremolo = o.Nums("tremolo");
        bend = new Line(o["bend"]); low = new Line(o["low"]); high = new Line(o["high"]); band = new Line(o["band"]);
        harmonics = o.Nums("harmonics"); vowels = o.Str("vowels", "a");
        modes = o["modes"] is JsonArray m ? m.Select(x => ((JsonArray)x!).Select(v => v!.GetValue<double>()).ToArray()).ToArray() : [[1, 1, 1]];
        Gain = Synth.Gain.Linear(o.Num("gain", 0) + o.Num("trim", 0)); Pan = o.Num("pan", 0); Send = o.Num("send", 1); Hold = o.Num("hold", 0.94); Strum = o.Num("strum", 0.011);
    }

    /// <summary>How long a note sounds that is held for so many seconds: afterwards it is released, or rings out by itself.</summary>
    public int Frames(double hertz, double seconds)
    {
        double natural = kind is "struck" or "pluck" ? Ring(hertz) : double.MaxValue;
        return (int)((rings ? natural * 0.85 : Math.Min(natural, seconds + release)) * Rate) + 1;
    }

    /// <summary>One note.</summary>
    /// <param name="paper">Where it is written; one serves many notes, and grows with them.</param>
    public ReadOnlySpan<float> Render(double hertz, double seconds, uint seed, ref float[] paper)
    {
        int frames = Frames(hertz, seconds);
        if (paper.Length < frames) paper = new float[BitOperations.RoundUpToPowerOf2((uint)frames)];
        var sound = paper.AsSpan(0, frames);
        sound.Clear();
        var dice = new Dice(seed);
        switch (kind)
        {
            case "tone": Tone(sound, hertz); break;
            case "fm": Fm(sound, hertz); break;
            case "pluck": Pluck(sound, hertz, dice); break;
            case "struck": Struck(sound, hertz); break;
            case "throat": Throat(sound, hertz, dice); break;
            case "noise": break;
            default: throw new FormatException("kind " + kind);
        }
        if (breath > 0 || kind == "noise") Breath(sound, hertz, dice, kind == "noise" ? 1 : breath);
        if (knock > 0) Knock(sound, dice);
        Shape(sound, seconds);
        return sound;
    }

    double Ring(double hertz) => decay * Math.Clamp(Math.Pow(330 / hertz, 0.55), 0.3, 3);

    double Bent(double hertz, double t)
    {
        double semitones = bend.At(t);
        if (vibrato.Length > 1)
        {
            double delay = vibrato.Length > 2 ? vibrato[2] : 0;
            semitones += vibrato[1] * Math.Sin(Math.Tau * vibrato[0] * t) * Math.Clamp((t - delay) * 4, 0, 1);
        }
        return semitones == 0 ? hertz : hertz * Math.Pow(2, semitones / 12);
    }

    void Tone(Span<float> sound, double hertz)
    {
        var table = Wave.Table(harmonics, hertz * Math.Pow(2, Math.Max(0, bend.Most) / 12));
        double one = 0, two = 0.3, spread = Math.Pow(2, detune / 1200);
        for (int i = 0; i < sound.Length; i += Step)
        {
            double f = Bent(hertz, i / (double)Rate) / Rate, f1 = f * spread, f2 = f / spread;
            int end = Math.Min(i + Step, sound.Length);
            if (detune == 0) for (int j = i; j < end; j++) { sound[j] = Wave.Read(table, one); one += f; }
            else for (int j = i; j < end; j++) { sound[j] = 0.5f * (Wave.Read(table, one) + Wave.Read(table, two)); one += f1; two += f2; }
            one -= Math.Floor(one); two -= Math.Floor(two);
        }
    }

    void Fm(Span<float> sound, double hertz)
    {
        var sine = Wave.Sine;
        double carrier = 0, modulator = 0;
        for (int i = 0; i < sound.Length; i += Step)
        {
            double t = i / (double)Rate, f = Bent(hertz, t) / Rate, index = depth * Math.Exp(-t / fade) / Math.Tau;
            int end = Math.Min(i + Step, sound.Length);
            for (int j = i; j < end; j++)
            {
                sound[j] = Wave.Read(sine, carrier + 4 + index * Wave.Read(sine, modulator));
                carrier += f; modulator += f * ratio;
            }
            carrier -= Math.Floor(carrier); modulator -= Math.Floor(modulator);
        }
    }

    /// <summary>A string drawn aside at a fifth of its length and let go; a soft finger rounds the corner.</summary>
    void Pluck(Span<float> sound, double hertz, Dice dice)
    {
        double period = Rate / hertz, dull = Math.Clamp(0.5 - soft / 12000, 0.05, 0.5), keep = Math.Pow(10, -3 / (Ring(hertz) * hertz));
        int size = (int)(period - dull - 0.2);
        double rest = period - dull - size, allpass = (1 - rest) / (1 + rest);
        var line = new double[size];
        for (int i = 0; i < size; i++) { double x = i / (double)size; line[i] = (x < 0.2 ? x / 0.2 : (1 - x) / 0.8) - 0.5 + dice.Around(breath * 0.3); }
        double smooth = Math.Exp(-Math.Tau * soft / Rate), s = line[^1];
        for (int pass = 0; pass < 2; pass++) for (int i = 0; i < size; i++) line[i] = s = line[i] * (1 - smooth) + s * smooth;
        double mean = line.Average(), before = 0, inBefore = 0, outBefore = 0;
        for (int i = 0; i < size; i++) line[i] -= mean;
        for (int i = 0, at = 0; i < sound.Length; i++)
        {
            double x = line[at], damped = ((1 - dull) * x + dull * before) * keep;
            before = x;
            double tuned = allpass * (damped - outBefore) + inBefore;
            inBefore = damped; outBefore = tuned;
            line[at] = tuned; sound[i] = (float)(tuned * 1.6);
            if (++at == size) at = 0;
        }
    }

    /// <summary>A struck body as the sum of its modes, each [ratio, strength, share of the decay].</summary>
    void Struck(Span<float> sound, double hertz)
    {
        double ring = Ring(hertz);
        foreach (var mode in modes)
            for (int side = 0; side < (detune > 0 ? 2 : 1); side++)
            {
                double f = hertz * mode[0] * Math.Pow(2, (side == 0 ? detune : -detune) / 1200);
                if (f > 11000) continue;
                double strength = mode[1] / (1 + Math.Pow(f / soft, 2)) * (detune > 0 ? 0.5 : 1), w = Math.Tau * f / Rate;
                double lasts = ring * mode[2], keep = Math.Exp(-6.9 / (lasts * Rate)), turn = 2 * keep * Math.Cos(w), loss = keep * keep;
                double one = -strength * Math.Sin(w) / keep, two = -strength * Math.Sin(2 * w) / loss;
                int end = Math.Min(sound.Length, (int)(lasts * Rate * 1.15));
                for (int i = 0; i < end; i++) { double x = turn * one - loss * two; two = one; one = x; sound[i] += (float)x; }
            }
    }

    void Breath(Span<float> sound, double hertz, Dice dice, double amount)
    {
        var filter = new Filter();
        bool fixedBand = !band.Empty;
        for (int i = 0; i < sound.Length; i += Step)
        {
            double t = i / (double)Rate;
            filter.Tune(fixedBand ? band.At(t) * Math.Pow(2, bend.At(t) / 12) : Bent(hertz, t) * (kind == "noise" ? 1 : 2), quality);
            int end = Math.Min(i + Step, sound.Length);
            for (int j = i; j < end; j++)
            {
                double x = grain <= 0 ? dice.Around(1) : dice.Next() < grain / Rate ? dice.Around(5) : 0;   // grains: crumbs instead of a stream
                sound[j] += (float)(amount * filter.Band(x));
            }
        }
    }

    void Knock(Span<float> sound, Dice dice)
    {
        var filter = new Filter(); filter.Tune(Math.Min(soft, 1500), 0.7);
        int end = Math.Min(sound.Length, Rate / 25);
        for (int i = 0; i < end; i++) { double t = i / (double)end; sound[i] += (float)(knock * filter.Low(dice.Around(1)) * (1 - t) * (1 - t) * Math.Min(1, t * 12)); }
    }

    /// <summary>A small throat: a soft buzz through three rooms of the mouth, whose vowels glide one into the next.</summary>
    void Throat(Span<float> sound, double hertz, Dice dice)
    {
        var table = Wave.Table(Wave.Buzz, hertz * Math.Pow(2, Math.Max(0, bend.Most) / 12));
        Span<Filter> mouth = [new(), new(), new()];
        double phase = 0, wobble = 0;
        for (int i = 0; i < sound.Length; i += Step)
        {
            double t = i / (double)Rate, place = t / (sound.Length / (double)Rate) * (vowels.Length - 1);
            int from = Math.Min((int)place, Math.Max(0, vowels.Length - 2));
            double[] a = Vowel(vowels[from]), b = Vowel(vowels[Math.Min(from + 1, vowels.Length - 1)]);
            double mixed = Math.Clamp(place - from, 0, 1); mixed = mixed * mixed * (3 - 2 * mixed);
            for (int k = 0; k < 3; k++) mouth[k].Tune((a[k] + (b[k] - a[k]) * mixed) * size, 3 + k * 1.5);
            double open = a[3] + (b[3] - a[3]) * mixed;
            wobble += (dice.Around(0.012) - wobble) * 0.05;
            double f = Bent(hertz, t) * (1 + wobble) / Rate;
            int end = Math.Min(i + Step, sound.Length);
            for (int j = i; j < end; j++)
            {
                double x = Wave.Read(table, phase); phase += f;
                sound[j] = (float)(open * (mouth[0].Band(x) * 1.4 + mouth[1].Band(x) * 1.8 + mouth[2].Band(x) * 0.9) + x * 0.08);
            }
            phase -= Math.Floor(phase);
        }
    }

    static double[] Vowel(char c) => c switch
    {
        'a' => [760, 1250, 2500, 1],
        'e' => [480, 1750, 2450, 0.95],
        'i' => [310, 2050, 2700, 0.8],
        'o' => [480, 880, 2350, 1],
        'u' => [330, 760, 2200, 0.85],
        'y' => [310, 1650, 2150, 0.8],
        'm' => [240, 950, 2100, 0.35],
        'n' => [260, 1400, 2300, 0.4],
        _ => [500, 1400, 2400, 0.9]
    };

    /// <summary>Filters, trembling and the envelope.</summary>
    void Shape(Span<float> sound, double seconds)
    {
        var lows = new Filter(); var highs = new Filter();
        bool struck = kind is "struck" or "pluck";
        double held = rings ? sound.Length / (double)Rate - Math.Min(release, 0.03) : Math.Min(seconds, sound.Length / (double)Rate - 0.004), free = sound.Length / (double)Rate - held;
        double level = 0;
        for (int i = 0; i < sound.Length; i += Step)
        {
            int end = Math.Min(i + Step, sound.Length);
            double t = i / (double)Rate, next = Level((i + Step) / (double)Rate);
            if (!low.Empty) { lows.Tune(low.At(t), 0.6); for (int j = i; j < end; j++) sound[j] = (float)lows.Low(sound[j]); }
            if (!high.Empty) { highs.Tune(high.At(t), 0.6); for (int j = i; j < end; j++) sound[j] = (float)highs.High(sound[j]); }
            double way = (next - level) / Step;
            for (int j = i; j < end; j++) { sound[j] *= (float)level; level += way; }
        }

        double Level(double t)
        {
            double x = t < attack ? 0.5 - 0.5 * Math.Cos(Math.PI * t / attack) : 1;
            if (!struck && t > attack) x = sustain + (1 - sustain) * Math.Exp(-3 * (t - attack) / decay);
            if (t > held) { double r = Math.Clamp(1 - (t - held) / free, 0, 1); x *= r * r; }
            if (tremolo.Length > 1) x *= 1 - tremolo[1] * (0.5 + 0.5 * Math.Sin(Math.Tau * tremolo[0] * t));
            return x;
        }
    }
}
