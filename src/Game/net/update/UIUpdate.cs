using System.Globalization;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>
/// Stands before the start screen when the player goes to somebody else's server: asks there what is new, brings the files that have changed
/// and loads signed code. Each file is kept as soon as it is there, so that an update that breaks off goes on where it was.
/// </summary>
public sealed partial class UIUpdate : Panel<UIUpdate, Action>
{
    const int Attempts = 3;
    /// <summary>A quick look at the server is over before anybody could read about it.</summary>
    const float Unseen = 0.5f;
    /// <summary>Seconds in which all packs are found. A server may name any number of them.</summary>
    const float Search = 60;
    /// <summary>From so many bytes on the player is asked.</summary>
    const long Noticed = 512 << 10;

    readonly record struct Change(string File, string Digest, long Size);

    readonly List<Change> _changedFiles = [];
    string _hotupdatePath = "";
    bool _full;

    static Action? Home => GameManager.Instance.Travel is { } travel ? () => travel("") : null;

    long Total => _changedFiles.Sum(c => c.Size);

    protected override void OnActivated()
    {
        base.OnActivated();
        if (Home != null) OnBack(Home);
    }

    protected override void Begin()
    {
        // What stands here is in the player's own script, too.
        _ = App.Current.Single<LocalizationManager>();
        ContentFiles.Use(GameManager.network.HomeUrl, NetworkManager.GetCdnVersion(Host.Version) + (Updates.Path == UpdatePath.Desktop ? "" : " " + Updates.Channel));
        // What was brought earlier may mend the update itself.
        CodePatch.Load(ContentFiles.Folder!);
        UpdateResource();
    }

    void UpdateResource()
    {
        StopRoutines();
        _lower.Active = false;
        Run(HotUpdate(), e => Ask("更新没有成功，是否重试?\n" + e.Message));
    }

    void Say(string text, double progress)
    {
        _text.Text = text;
        _progress.Value = progress;
    }

    /// <summary>Nothing goes on until the player has decided.</summary>
    void Ask(string text, Action? confirmed = null, string yes = "重试")
    {
        if (confirmed == null) StopRoutines();
        MessageBox.Ask("更新", text, yes, confirmed ?? UpdateResource, no: Home == null ? "退出" : "回家", cancelled: Home ?? App.Current.Quit, canvas: CanvasLayer.Network);
    }

    IEnumerator<Wait?> HotUpdate()
    {
        Call(() => _lower.Active = true, Unseen);
        Say("检查服务器更新…", 0);
        yield return Wait.For(GetHotUpdate());
        long total = Total;
        if (Host.FreeSpace < 2 * total) { Ask("存储空间不足\n请清理空间后再次进入游戏"); yield break; }
        if (total >= Noticed)
        {
            bool agreed = false;
            Ask($"检测到需要更新的资源{Sizes.Of(total)}\n是否进行下载更新？", () => agreed = true, "下载");
            yield return Wait.Until(() => agreed);
        }
        yield return Wait.For(DoUpdate());
        GameManager.network.SERVER_URL = Updates.Server;
        Say("构建游戏环境...", 1);
        // To be read while the code is loaded.
        yield return null;
        CodePatch.Load(ContentFiles.Folder!);
        ContentFiles.Open();
        // Other texts may have come.
        App.Current.Forget<LocalizationManager>();
        Say("构建完成，加载中...", 1);
        What();
        Hide();
    }

    // ---- what is new --------------------------------------------------------------------------------

    IEnumerator<Wait?> GetHotUpdate()
    {
        HttpHotUpdateData? answer = null;
        for (int i = 0; i < Attempts && answer == null; i++)
        {
            var call = Updates.Ask();
            yield return Wait.Until(() => call.IsOver);
            answer = WebPages.Understand<HttpHotUpdateData>(call);
        }
        if (answer is not { code: 0, data: { } data })
        {
            // Mostly the friend has not started his game, or the address has a slip.
            var nobody = answer == null ? $"{KnownServer.Plain(GameManager.network.HomeUrl)} 没人应门：\n朋友的游戏没开着，或者地址写错了。\n" : "";
            Ask(nobody + "获取服务器数据失败，是否重试?");
            yield break;
        }
        yield return Wait.For(Recognise(data.server));
        Updates.Take(data);
        int patch = data.PatchOf(GameSaveLoad.UUID);
        _changedFiles.Clear();
        _full = patch < 0;
        _hotupdatePath = $"/client/{Updates.Channel}/{Updates.Version}/" + (_full ? $"{-patch}/" : "");
        Updates.Patch = _full ? patch : 0;
        yield return Wait.For(_full ? CompareFiles() : FindPacks(patch, data.patch_skips));
    }

    /// <summary>All files are listed, and those that differ from what is here have changed.</summary>
    IEnumerator<Wait?> CompareFiles()
    {
        Say("校验本地资源…", 0);
        var call = WebPages.Load(_hotupdatePath + ContentFiles.List);
        yield return Wait.Until(() => call.IsOver);
        if (!call.IsSuccess) { Ask(Lost(ContentFiles.List, call)); yield break; }
        var known = ContentFiles.Known();
        var listed = new OrderedDictionary<string, Change>();
        foreach (var (path, digest, size) in ContentFiles.ReadList(call.Text)) listed[path] = new(path, digest, size);
        _changedFiles.AddRange(listed.Values.Where(f => known.GetValueOrDefault(f.File) != f.Digest));
    }

    /// <summary>Packs are numbered, and each adds to those before. Some may be missing; the last that is there says how far this game is.</summary>
    IEnumerator<Wait?> FindPacks(int patch, List<int> skips)
    {
        var known = ContentFiles.Known();
        double due = App.Current.Clock.Unscaled + Search;
        for (int n = 1; n <= patch; n++)
        {
            if (App.Current.Clock.Unscaled > due) { Ask("获取服务器数据失败，是否重试?"); yield break; }
            var file = $"{n}/{n}.zip";
            if (skips.Contains(n) || known.ContainsKey(file)) { Updates.Patch = n; continue; }
            var call = WebPages.Ask($"{_hotupdatePath}{n}/{n}.json");
            yield return Wait.Until(() => call.IsOver);
            if (call.Status == 404) continue;
            if (!call.IsSuccess) { Ask($"{call.Status}获取服务器数据失败{n}，是否重试?"); yield break; }
            if (call.Text.Trim().Trim('"').Split(':') is not [_, var digest, var size, ..] || !long.TryParse(size, NumberStyles.None, CultureInfo.InvariantCulture, out long bytes))
            {
                Log.Warning($"pack {n} is left out: {call.Url} says \"{call.Text}\" instead of pack:<MD5>:<size>");
                continue;
            }
            _changedFiles.Add(new(file, digest, bytes));
        }
    }
}
