using System.Diagnostics;
using System.Numerics;
using System.Runtime.InteropServices;
using System.Runtime.Intrinsics.X86;
using System.Text;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using Env = System.Environment;

namespace Lamplight.Game;

/// <summary>Frames a second, coloured by the worst thing that was logged. Touched it opens into the log and what the computer is like; it can be dragged.</summary>
public sealed class CustomDebugger : Element
{
    /// <summary>Older messages go.</summary>
    const int MostLogs = 1000;
    const int Console = 0, Memory = 1, Machine = 2, Screen = 3, Quality = 4, Environment = 5;
    static readonly string[] kinds = ["Info", "Warning", "Error"];
    /// <summary>How sharp pictures are, from the lowest to the highest.</summary>
    static readonly (string Name, float Detail)[] qualities = [("省内存", 0.35f), ("普通", 0.7f), ("清晰", 1)];

    readonly record struct LogData(string time, int type, string message, string stackTrace);

    readonly List<LogData> _logInformations = [];
    readonly int[] _counts = new int[kinds.Length];
    readonly Button _fpsButton;
    readonly Paper _window;
    readonly Chips _debugType, _shown;
    readonly ListView<LogLine> _list;
    readonly Label _detail = new("", 24) { Wrap = true, Align = Place.TopLeft, Plain = true };
    readonly Row _console, _actions = new(16);
    List<LogData> _seen = [];
    /// <summary>The message that is read; others may come meanwhile.</summary>
    string _current = "";
    int _fps, _frameNumber;
    double _lastShowFPSTime;

    public CustomDebugger()
    {
        Size = new(200, 68);
        Position = new(440, 150);
        Add(_window = new Paper
        {
            new Column(16)
            {
                new Label("DEBUGGER", 24, true).Centred(),
                (_debugType = new Chips("Console", "Memory", "System", "Screen", "Quality", "Environment") { OnSelect = _ => Show(), Scale = new(0.9f) }),
                (_console = new Row(16) { (_shown = new Chips(several: true, kinds) { OnSelect = _ => Show() }), new Button("Clear", Clear).Sized(0, 60) }),
                (_list = new ListView<LogLine>(1, () => new LogLine().Sized(0, 44)) { Gap = 4, OnFill = (line, i) => line.Show(_seen[i]),
                    OnTap = line => _detail.Text = _current = line.Data.message + "\r\n\r\n" + line.Data.stackTrace }),
                _detail.Sized(0, 260),
                _actions,
            }.Fill(24, 24, 24, 24),
        }.Box(0, 84, 1032, 640).Hidden());
        for (int i = 0; i < kinds.Length; i++) _shown[i].On = true;
        Add(_fpsButton = new Button("FPS", Expand) { Name = "fps" }.Sized(200, 68));
    }

    static IEnumerable<CustomDebugger> Running => App.Current.Canvas(CanvasLayer.Network).All<CustomDebugger>();

    public static void Toggle()
    {
        if (Running.FirstOrDefault() is { } open) open.DestroyNow();
        else App.Current.Canvas(CanvasLayer.Network).Add(new CustomDebugger());
    }

    protected override void OnCreated() => App.Current.Logged += LogHandler;
    protected override void OnDestroyed() => App.Current.Logged -= LogHandler;

    void LogHandler(LogEntry entry)
    {
        int type = entry.Kind switch { LogKind.Info => 0, LogKind.Warning => 1, _ => 2 };
        _counts[type]++;
        if (_logInformations.Count >= MostLogs) _logInformations.RemoveAt(0);
        _logInformations.Add(new($"{DateTime.Now:HH:mm:ss}", type, entry.Message, entry.Trace));
        if (_window.Active && _debugType.Selected == Console) Call(Show, 0);
    }

    void Clear()
    {
        _logInformations.Clear();
        Array.Clear(_counts);
        _current = "";
        Show();
    }

    void Expand()
    {
        _window.Active = !_window.Active;
        // The window must fit beside its button.
        if (_window.Active) Position = new(24, 150);
        Show();
    }

    protected override void Tick()
    {
        _frameNumber++;
        double now = App.Current.Clock.Unscaled;
        if (now - _lastShowFPSTime < 1) return;
        _fps = (int)(_frameNumber / (now - _lastShowFPSTime));
        (_frameNumber, _lastShowFPSTime) = (0, now);
        _fpsButton.Text = $"FPS:{_fps}";
        _fpsButton.Kind = _counts[2] > 0 ? Kind.Danger : _counts[1] > 0 ? Kind.Main : Kind.Plain;
        if (_window.Active && _debugType.Selected != Console) Show();
    }

    protected override void OnTouchDragMove(Touch touch) => Position = Vector2.Clamp(Position + touch.Delta, default, new(View.Width - 200, View.Height - 68));

    void Show()
    {
        int tab = _debugType.Selected;
        _console.Active = _list.Active = tab == Console;
        if (tab == Console)
        {
            for (int i = 0; i < kinds.Length; i++) _shown[i].Text = $"{kinds[i]} [{_counts[i]}]";
            _seen = _logInformations.FindAll(l => _shown[l.type].On);
            _list.Reload(_seen.Count);
            _detail.Text = _current;
        }
        else _detail.Text = $"{_debugType[tab].Text} Information\n{TextOf(tab)}";
        _detail.Sized(0, tab == Console ? 260 : 330);
        Button[] actions = tab switch
        {
            Memory => [new("卸载未使用的资源", App.Current.Pictures.Clear), new("使用GC垃圾回收", GC.Collect)],
            Screen => [new("全屏", () => App.Current.FullScreen = !App.Current.FullScreen)],
            Quality => [new("降低一级图形质量", () => ChangeQuality(-1)), new("提升一级图形质量", () => ChangeQuality(1))],
            Environment => [new("退出程序", App.Current.Quit)],
            _ => [],
        };
        if (_actions.Children.OfType<Button>().FirstOrDefault()?.Text == actions.FirstOrDefault()?.Text) return;
        _actions.Refill(actions);
    }

    static int QualityNow => Array.FindIndex(qualities, q => q.Detail == App.Current.Pictures.Detail);

    void ChangeQuality(int by)
    {
        App.Current.Pictures.Detail = qualities[Math.Clamp(QualityNow + by, 0, qualities.Length - 1)].Detail;
        Show();
    }

    /// <summary>What it calls itself; some only tell their kind.</summary>
    static string Processor
    {
        get
        {
            const int Names = unchecked((int)0x80000000);
            // Negative numbers count up.
            if (!X86Base.IsSupported || X86Base.CpuId(Names, 0).Eax < Names + 4) return $"{RuntimeInformation.OSArchitecture}";
            int[] name = [.. Enumerable.Range(Names + 2, 3).Select(n => X86Base.CpuId(n, 0)).SelectMany(r => new[] { r.Eax, r.Ebx, r.Ecx, r.Edx })];
            return Encoding.ASCII.GetString(MemoryMarshal.AsBytes<int>(name)).Trim('\0', ' ');
        }
    }

    static string Card => App.Current.Graphics is { Name: not "" } card ? $"显卡：{card.Name}\n显卡类型：OpenGL {card.Version}\n显卡供应商：{card.Maker}" : "显卡：无，由处理器绘制";

    static string TextOf(int tab)
    {
        static string Mb(long bytes) => $"{bytes / 1_000_000}MB";
        var app = App.Current;
        using var own = Process.GetCurrentProcess();
        var memory = GC.GetGCMemoryInfo();
        return tab switch
        {
            Memory => $"系统内存:{Mb(memory.TotalAvailableMemoryBytes)}\n可用内存:{Mb(Math.Max(0, memory.TotalAvailableMemoryBytes - memory.MemoryLoadBytes))}\napp占用内存:{Mb(own.WorkingSet64)}\n总内存：{Mb(memory.TotalCommittedBytes)}\n已占用内存：{Mb(memory.HeapSizeBytes)}\n空闲中内存：{Mb(memory.TotalCommittedBytes - memory.HeapSizeBytes)}\n托管堆已用:{Mb(GC.GetTotalMemory(false))}\n图片:{Mb(app.Pictures.Used)}",
            Machine => $"操作系统：{RuntimeInformation.OSDescription}\n系统内存：{Mb(memory.TotalAvailableMemoryBytes)}\n处理器：{Processor}\n处理器数量：{Env.ProcessorCount}\n{Card}\n设备模式：{RuntimeInformation.OSArchitecture}\n设备名称：{Env.MachineName}\n设备类型：电脑",
            Screen => $"DPI：{app.Dpi}\n分辨率：{app.ViewRect.Width:0} × {app.ViewRect.Height:0}\n每单位像素：{app.PixelScale:0.00}",
            Quality => $"图形质量：{qualities[QualityNow].Name}{(QualityNow == 0 ? " [最低]" : QualityNow == qualities.Length - 1 ? " [最高]" : "")}",
            _ => $"项目名称：暖灯公寓\n项目ID：{typeof(Host).Namespace}\n项目版本：{Host.Version}\n运行环境：{RuntimeInformation.FrameworkDescription}",
        };
    }

    sealed class LogLine : Element
    {
        readonly Label text = new Label("", 24) { Cuts = true, Plain = true }.Fill();

        public LogLine() => Add(text);

        public LogData Data { get; private set; }

        public void Show(LogData data)
        {
            Data = data;
            text.Text = $"[{kinds[data.type]}] [{data.time}] {data.message.Split('\n')[0]}";
            text.Colour = data.type switch { 0 => Pal.Ink, 1 => Pal.Honey.Dark, _ => Pal.Brick.Dark };
        }
    }
}
