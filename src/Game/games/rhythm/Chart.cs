using System.Globalization;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>When which note reaches the line, lane by lane.</summary>
public sealed class Chart
{
    const float Tempo = 190, FirstBeat = 3.129f;

    public sealed class Note
    {
        /// <summary>Seconds of the song.</summary>
        public float time, timeEnd;
        public bool hold;
    }

    public List<Note>[] tracks { get; }

    Chart(int lanes) => tracks = [.. Enumerable.Range(0, lanes).Select(_ => new List<Note>())];

    /// <summary>Beats are told as whole ones and a part of one.</summary>
    public static Chart RGToChart(RGChart file)
    {
        var chart = new Chart(4);
        foreach (var note in file.note) chart.tracks[note.column].Add(new() { time = Seconds(note.beat), hold = note.endbeat != null, timeEnd = note.endbeat == null ? 0 : Seconds(note.endbeat) });
        return chart;

        static float Seconds(float[] beat) => (beat[0] + beat[1] / beat[2]) / Tempo * 60 + FirstBeat;
    }

    /// <summary>
    /// The other form, typed by hand: tempo, lanes, start and subdivision in the first line; then "1" to "4" are notes, "/" is the next beat,
    /// and a note after "[" is held until the one after "]".
    /// </summary>
    public static Chart SimugToChart(string text)
    {
        var lines = text.Split(['\r', '\n'], StringSplitOptions.RemoveEmptyEntries);
        var head = Array.ConvertAll(lines[0].Split(' '), f => float.Parse(f, CultureInfo.InvariantCulture));
        float beat = 60 / head[0], start = head[2], offset = 0;
        var chart = new Chart((int)head[1]);
        bool opens = false, closes = false;
        foreach (char sign in lines.Skip(1).SelectMany(l => l))
        {
            switch (sign)
            {
                case '/': (start, offset) = (start + beat, 0); break;
                case ',' or '.' or '*': offset += beat / head[3]; break;
                case '#': offset += beat / 3; break;
                case '@': offset += beat / 2; break;
                case '^': offset += beat / 6; break;
                case '[': opens = true; break;
                case ']': closes = true; break;
                case >= '1' and <= '4' when sign - '1' < chart.tracks.Length:
                    var lane = chart.tracks[sign - '1'];
                    if (opens) lane.Add(new() { time = start + offset, hold = true });
                    else if (!closes) lane.Add(new() { time = start + offset });
                    else if (lane.FindLast(n => n.hold) is { } held) held.timeEnd = start + offset;
                    if (opens) opens = false;
                    else closes = false;
                    break;
            }
        }
        return chart;
    }
}
