namespace Lamplight.Engine;

/// <summary>Rendered sounds in files. Nothing depends on them: what is broken or gone is rendered anew.</summary>
sealed class SoundCache(string folder)
{
    /// <summary>Room for all effects and some ten pieces of music.</summary>
    const long Limit = 200 << 20;
    /// <summary>The last room on the disk is for what can't be made anew.</summary>
    const long LeftFree = 300 << 20;

    string FileOf(string key) => Path.Combine(folder, key + ".snd");

    public SoundClip[]? Read(string key)
    {
        var file = FileOf(key);
        var clips = SoundClip.Read(file);
        try { if (clips != null) File.SetLastWriteTimeUtc(file, DateTime.UtcNow); }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException) { }
        return clips;
    }

    public void Write(string key, SoundClip[] clips)
    {
        try
        {
            // A folder that is not there yet has no room.
            Directory.CreateDirectory(folder);
            if (SafeFile.RoomIn(folder) < LeftFree) return;
            SoundClip.Write(FileOf(key), clips);
            long size = 0;
            // What has not been heard for longest goes first, also what older scores have left behind.
            foreach (var file in new DirectoryInfo(folder).GetFiles().OrderByDescending(f => f.LastWriteTimeUtc))
                if ((size += file.Length) > Limit) file.Delete();
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException) { }
    }
}
