namespace Lamplight.Desktop;

static class Contents
{
    /// <summary>The folder of tables, pictures and sounds: beside the program, or above it while it is being worked on.</summary>
    public static string Folder
    {
        get
        {
            for (var at = new DirectoryInfo(AppContext.BaseDirectory); at != null; at = at.Parent)
                if (Directory.Exists(Path.Combine(at.FullName, "content", "Json"))) return Path.Combine(at.FullName, "content");
            throw new DirectoryNotFoundException("the folder \"content\" is missing beside the program");
        }
    }
}
