using System.IO.Compression;
using System.Reflection;
using System.Reflection.Emit;
using System.Runtime.CompilerServices;
using System.Security.Cryptography;
using System.Text;
using HarmonyLib;
using Lamplight.Engine;
using Lamplight.Game;
using Lamplight.Rules;
using Lamplight.Server;
using Lamplight.Tests.Engine;
using Lamplight.Tests.Server;

namespace Lamplight.Tests.Game;

/// <summary>What a server sends to the game before it lets the player in.</summary>
public sealed class LoginUpdateTests : EngineTest
{
    const string Ver = "0.1.0";

    readonly string updates = Folders.Fresh();
    readonly ServerCore core;
    readonly List<string> asked = [];

    public LoginUpdateTests()
    {
        core = new ServerCore(Folders.Content) { Updates = updates };
        var web = core.Web();
        App.Web = call => { asked.Add(new Uri(call.Url).AbsolutePath); return web(call); };
    }

    string Put(string path, byte[] data)
    {
        var file = Path.Combine(updates, path);
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllBytes(file, data);
        return Convert.ToHexStringLower(MD5.HashData(data));
    }

    void Say(string patch) => Put("patch.json", Encoding.UTF8.GetBytes(patch));

    void PutPack(int n, params (string Path, string Text)[] files) => PutPack(n, null, files);

    void PutPack(int n, long? told, params (string Path, string Text)[] files)
    {
        var zip = new MemoryStream();
        using (var archive = new ZipArchive(zip, ZipArchiveMode.Create, leaveOpen: true))
            foreach (var (path, text) in files)
                using (var entry = archive.CreateEntry(path).Open()) entry.Write(Encoding.UTF8.GetBytes(text));
        var digest = Put($"client/Desktop/{Ver}/{n}/{n}.zip", zip.ToArray());
        Put($"client/Desktop/{Ver}/{n}/{n}.json", Encoding.UTF8.GetBytes(n == 1 ? $"\"pack:{digest}:{zip.Length}\"\n" : $"pack:{digest}:{told ?? zip.Length}"));
    }

    void Start(bool developer = false)
    {
        GameManager.Start(new GameOptions("ws://house.example:9100", core.Line(), Elsewhere: true, Developer: developer));
        Run(1);
    }

    List<string> Texts() => [.. Enum.GetValues<CanvasLayer>().Select(App.Canvas).SelectMany(c => c.All<Element>()).Select(e => e.Says).Where(t => t != "")];

    void Tap(string text)
    {
        var found = Enum.GetValues<CanvasLayer>().Select(App.Canvas).SelectMany(c => c.All<Element>()).Last(e => e.Says == text).ScreenRect;
        Fingers.Down(new(found.MidX, found.MidY));
        App.Step(1 / 60f);
        Fingers.Up(new(found.MidX, found.MidY));
        Run(1);
    }

    const string Cat = """<svg xmlns="http://www.w3.org/2000/svg" width="10" height="20"><rect width="10" height="20" fill="#123456"/></svg>""";

    [Fact]
    public void Packs_are_added_one_after_the_other_and_each_only_once()
    {
        Say("""{"patch_first":4,"patch_normal":4,"patch_skips":[2]}""");
        PutPack(1, ("texts/agreement.txt", "一"), ("art/signs/refresh.svg", Cat));
        PutPack(2, ("texts/agreement.txt", "二"));
        PutPack(3, ("texts/agreement.txt", "三"), ("Json/i18nPatch/scn.json", """{"new_key":{"content":"新的"}}"""));
        // Announced and not there: the game is no further for it.
        Put($"client/Desktop/{Ver}/4/4.json", "pack:0:9"u8.ToArray());
        Start();
        Assert.Contains(Texts(), t => t.StartsWith("0.1.0(3)"));
        Assert.Equal("三", File.ReadAllText(ContentFiles.Find("texts/agreement.txt")));
        Assert.Equal(10, App.Pictures.SizeOf("signs/refresh").Width);
        Assert.Equal("新的", App.Single<LocalizationManager>().GetStringByKey("new_key"));
        Assert.Equal(3, asked.Count(a => a.EndsWith(".zip")));

        // The next start finds all of it here.
        GameManager.login.TryLogout();
        Run(1);
        asked.Clear();
        UIUpdate.Show(() => { }, CanvasLayer.Message);
        Run(1);
        Assert.Equal([$"/client/Desktop/{Ver}/4/4.zip"], asked.Where(a => a.EndsWith(".zip")));
        Assert.Empty(ContentFiles.Broken());
    }

    [Fact]
    public void A_search_without_end_ends()
    {
        Say("""{"patch_first":2000000000}""");
        Start();
        Run(62);
        Assert.Contains("获取服务器数据失败，是否重试?", Texts());
        int so = asked.Count;
        Run(1);
        Assert.Equal(so, asked.Count);
    }

    [Theory]
    [InlineData(false, "Desktop")]
    [InlineData(true, "Trial")]
    public void Only_developers_try_out_what_is_new(bool developer, string channel)
    {
        Say("""{"patch_first":1}""");
        Put("patch.Trial.json", """{"patch_first":2}"""u8.ToArray());
        App.Settings.Set("UpdataPath", (int)UpdatePath.Trial);
        Start(developer);
        Assert.Contains($"/client/{channel}/{Ver}/{(developer ? 2 : 1)}/{(developer ? 2 : 1)}.json", asked);
    }

    [Theory]
    [InlineData("../evil.txt")]
    [InlineData("art/../../../evil.txt")]
    [InlineData("..\\evil.txt")]
    [InlineData("/tmp/lamplight-evil.txt")]
    [InlineData("C:\\evil.txt")]
    [InlineData("update.txt")]
    public void A_pack_cannot_write_where_it_does_not_belong(string path)
    {
        Say("""{"patch_first":1}""");
        PutPack(1, ("texts/agreement.txt", "harmless"), (path, "evil"));
        Start();
        Assert.Contains(Texts(), t => t.StartsWith("更新没有成功"));
        Assert.DoesNotContain(Directory.GetFiles(App.Options.Data, "*", SearchOption.AllDirectories), f => f.Contains("evil") || f.Contains("agreement") || f.EndsWith("update.txt"));
        Assert.False(File.Exists("/tmp/lamplight-evil.txt"));
    }

    [Fact]
    public void An_update_that_breaks_off_goes_on_where_it_was()
    {
        Say("""{"patch_first":-4}""");
        var (one, two) = (Put($"client/Desktop/{Ver}/4/texts/agreement.txt", [1]), Put($"client/Desktop/{Ver}/4/texts/privacy.txt", [3]));
        Start();
        Assert.Contains("资源更新失败，请重试update.txt--NotFound", Texts());
        using (var picture = App.Picture(1080, 1920)) Artifact.Save("login-update-lost", picture);
        Put($"client/Desktop/{Ver}/4/update.txt", Encoding.UTF8.GetBytes($"texts/agreement.txt:{one}:1\ntexts/privacy.txt:{Convert.ToHexStringLower(MD5.HashData([2]))}:1\nnonsense\n"));
        Tap("重试");
        Assert.Contains("资源校验失败，是否尝试重试？", Texts());
        using (var picture = App.Picture(1080, 1920)) Artifact.Save("login-update-retry", picture);
        Put($"client/Desktop/{Ver}/4/texts/privacy.txt", [2]);
        asked.Clear();
        Tap("重试");
        Assert.Contains(Texts(), t => t.StartsWith("0.1.0(-4)"));
        Assert.Equal(["texts/privacy.txt"], asked.Where(a => a.Contains("/texts/")).Select(a => a[^17..]));
        Assert.Equal([2], File.ReadAllBytes(ContentFiles.Find("texts/privacy.txt")));
    }

    [Fact]
    public void Much_is_only_downloaded_when_the_player_agrees()
    {
        Say("""{"patch_first":1,"is_shutdown":1,"shutdown_msg":"明天见"}""");
        PutPack(1, ("art/large.bin", string.Concat(Enumerable.Range(0, 200_000).Select(i => (char)('!' + i * 7919 % 90)))), ("x", Convert.ToHexString(RandomNumberGenerator.GetBytes(900_000))));
        App.Settings.Set("Language", "tcn");
        Start();
        Assert.Contains(Texts(), t => t.StartsWith("检测到需要更新的资源"));
        Assert.Equal("檢測到需要更新的資源", Fonts.Spell("检测到需要更新的资源"));
        using (var picture = App.Picture(1080, 1920)) Artifact.Save("login-update", picture);
        Assert.DoesNotContain(asked, a => a.EndsWith(".zip"));
        Tap("下载");
        Assert.Contains(Texts(), t => t.StartsWith("0.1.0(1)"));
        Tap("轻点一下，推门回家");
        Assert.Contains("明天见", Texts());
    }

    [Fact]
    public void Packs_that_are_larger_than_they_say_are_noticed()
    {
        Say("""{"patch_first":3}""");
        var zeros = new string('0', 33 << 20);
        PutPack(1, ("art/one.bin", zeros));
        PutPack(2, ("art/two.bin", zeros));
        PutPack(3, 10, ("art/three.bin", zeros));
        Start();
        Assert.Contains(Texts(), t => t.StartsWith("解开后要占 66"));
        Tap("放得下");
        Assert.Contains(Texts(), t => t.Contains("资源获取失败3"));
    }

    /// <summary>A list of files tells of no sizes, or of less than none.</summary>
    [Fact]
    public void Files_of_which_nobody_has_told_the_size_are_noticed()
    {
        Say("""{"patch_first":-1}""");
        var digest = Put($"client/Desktop/{Ver}/1/art/one.bin", new byte[33 << 20]);
        Put($"client/Desktop/{Ver}/1/art/two.bin", new byte[33 << 20]);
        Put($"client/Desktop/{Ver}/1/update.txt", Encoding.UTF8.GetBytes($"art/one.bin:{digest}\nart/two.bin:{digest}:-99999999\n"));
        Start();
        Assert.Contains(Texts(), t => t.StartsWith("一共要占 66"));
        Assert.False(File.Exists(ContentFiles.Find("art/two.bin")));
        Tap("放得下");
        Assert.True(File.Exists(ContentFiles.Find("art/two.bin")));
    }

    // ---- code ---------------------------------------------------------------------------------------

    [ModuleInitializer] internal static void BeforeAllThreads() => CodePatch.Prepare();

    public static class Door { [MethodImpl(MethodImplOptions.NoInlining)] public static string Colour() => "green"; }

    /// <summary>An assembly in which another method stands in for the one above.</summary>
    static byte[] Patch()
    {
        var assembly = new PersistedAssemblyBuilder(new AssemblyName("fixpatch"), typeof(object).Assembly);
        var type = assembly.DefineDynamicModule("fixpatch").DefineType("Fix", TypeAttributes.Public | TypeAttributes.Class);
        type.SetCustomAttribute(new CustomAttributeBuilder(typeof(HarmonyPatch).GetConstructor([typeof(Type), typeof(string)])!, [typeof(Door), nameof(Door.Colour)]));
        var prefix = type.DefineMethod("Prefix", MethodAttributes.Public | MethodAttributes.Static, typeof(bool), [typeof(string).MakeByRefType()]);
        prefix.DefineParameter(1, ParameterAttributes.None, "__result");
        var il = prefix.GetILGenerator();
        il.Emit(OpCodes.Ldarg_0);
        il.Emit(OpCodes.Ldstr, "red");
        il.Emit(OpCodes.Stind_Ref);
        il.Emit(OpCodes.Ldc_I4_0);
        il.Emit(OpCodes.Ret);
        type.CreateType();
        var file = new MemoryStream();
        assembly.Save(file);
        return file.ToArray();
    }

    [Fact]
    public void Code_runs_only_with_the_signature_of_whoever_made_the_game()
    {
        using var maker = ECDsa.Create(ECCurve.NamedCurves.nistP256);
        using var stranger = ECDsa.Create(ECCurve.NamedCurves.nistP256);
        var code = Patch();
        var folder = Folders.Fresh();
        string ColourWith(string version, ECDsa signer, string signed, ECDsa? key)
        {
            if (key != null) App.Settings.Set(CodePatch.KeySetting, Convert.ToBase64String(key.ExportSubjectPublicKeyInfo()));
            File.WriteAllText(Path.Combine(folder, CodePatch.VersionFile), version);
            File.WriteAllBytes(Path.Combine(folder, CodePatch.File), code);
            File.WriteAllBytes(Path.Combine(folder, CodePatch.SignatureFile), signer.SignData(CodePatch.Signed(signed, code), HashAlgorithmName.SHA256));
            CodePatch.Load(folder);
            return Door.Colour();
        }
        Assert.Equal("green", ColourWith("0.1.5", maker, "0.1.5", null));
        Assert.Equal("green", ColourWith("0.1.5", stranger, "0.1.5", maker));
        Assert.Equal("green", ColourWith("0.1.5", maker, "0.1.4", maker));
        Assert.Equal("green", ColourWith("0.2.0", maker, "0.2.0", maker));
        Assert.Equal("red", ColourWith("0.1.5", maker, "0.1.5", maker));
    }
}
