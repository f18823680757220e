using Lamplight.Engine;
using Lamplight.Game.Ui;

namespace Lamplight.Game;

/// <summary>
/// Looks after the files that can go bad: what updates have brought, and the sounds that are kept ready. Whatever is wrong is thrown away
/// and comes anew.
/// </summary>
static class Repair
{
    public static void Start()
    {
        var broken = ContentFiles.Folder == null ? [] : ContentFiles.Broken();
        foreach (var kept in Directory.Exists(Sounds) ? Directory.GetFiles(Sounds) : []) File.Delete(kept);
        if (broken.Count == 0) { MessageBox.Tell("修复资源", "操作完成，发现0异常，修复成功0个"); return; }
        ContentFiles.Clear();
        MessageBox.Tell("修复资源", Texts.Format("发现{0:S}个文件有异常。\n重新启动后会重新下载。", broken.Count), App.Current.Quit, "退出");
    }

    static string Sounds => Path.Combine(App.Current.Options.Data, "sound");
}
