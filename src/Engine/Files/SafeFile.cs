namespace Lamplight.Engine;

/// <summary>Writes whole or not at all: a crash leaves the old file as it was. Only the player's user of the computer can read it.</summary>
public static class SafeFile
{
    /// <summary>False, and a line in the log, when the disk is full or the file is not ours: the game goes on with what it has in memory.</summary>
    public static bool TryWrite(string file, byte[] bytes)
    {
        try
        {
            Write(file, bytes);
            return true;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"{file} cannot be written: {e.Message}");
            return false;
        }
    }

    /// <summary>Bytes that a folder can still take.</summary>
    public static long RoomIn(string folder)
    {
        try { return new DriveInfo(Path.GetFullPath(folder)).AvailableFreeSpace; }
        // A folder on another computer of the network may belong to no drive.
        catch (ArgumentException) { return long.MaxValue; }
    }

    public static void Write(string file, string text) => Write(file, System.Text.Encoding.UTF8.GetBytes(text));

    public static void Write(string file, byte[] bytes) => Write(file, stream => stream.Write(bytes));

    public static void Write(string file, Action<Stream> write)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(file))!);
        var fresh = file + ".new";
        File.Delete(fresh);
        var own = new FileStreamOptions { Mode = FileMode.CreateNew, Access = FileAccess.Write };
        if (!OperatingSystem.IsWindows()) own.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        using (var stream = new FileStream(fresh, own))
        {
            write(stream);
            stream.Flush(flushToDisk: true);
        }
        File.Move(fresh, file, overwrite: true);
    }
}
