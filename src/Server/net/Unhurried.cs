using System.Diagnostics;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Http.Features;

namespace Lamplight.Server;

/// <summary>
/// A line whose client is heard no faster than anybody has to say. Even what says nothing, as pings do, costs an answer;
/// whoever sends it without end keeps only himself waiting.
/// </summary>
sealed class Unhurried(Stream line) : Stream
{
    /// <summary>Bytes at the beginning, after a pause, and in every second.</summary>
    const double First = 64 << 10, Most = 512 << 10, PerSecond = 32 << 10;

    double allowance = First;
    long heard = Stopwatch.GetTimestamp();

    /// <summary>Every line that is opened from here on is one.</summary>
    public static Task Serve(HttpContext http, RequestDelegate next)
    {
        if (http.Features.Get<IHttpUpgradeFeature>() is { } upgrade) http.Features.Set<IHttpUpgradeFeature>(new Upgrade(upgrade));
        return next(http);
    }

    sealed class Upgrade(IHttpUpgradeFeature upgrade) : IHttpUpgradeFeature
    {
        public bool IsUpgradableRequest => upgrade.IsUpgradableRequest;
        public async Task<Stream> UpgradeAsync() => new Unhurried(await upgrade.UpgradeAsync());
    }

    public override async ValueTask<int> ReadAsync(Memory<byte> buffer, CancellationToken cancel = default)
    {
        if (allowance < 0) await Task.Delay(TimeSpan.FromSeconds(-allowance / PerSecond), cancel);
        int count = await line.ReadAsync(buffer, cancel);
        long now = Stopwatch.GetTimestamp();
        allowance = Math.Min(Most, allowance + Stopwatch.GetElapsedTime(heard, now).TotalSeconds * PerSecond) - count;
        heard = now;
        return count;
    }

    public override ValueTask WriteAsync(ReadOnlyMemory<byte> buffer, CancellationToken cancel = default) => line.WriteAsync(buffer, cancel);
    public override Task FlushAsync(CancellationToken cancel) => line.FlushAsync(cancel);
    public override void Flush() => line.Flush();
    protected override void Dispose(bool disposing) { if (disposing) line.Dispose(); }

    public override bool CanRead => true;
    public override bool CanWrite => true;
    public override bool CanSeek => false;
    public override long Length => throw new NotSupportedException();
    public override long Position { get => throw new NotSupportedException(); set => throw new NotSupportedException(); }
    public override int Read(byte[] buffer, int offset, int count) => throw new NotSupportedException();
    public override void Write(byte[] buffer, int offset, int count) => throw new NotSupportedException();
    public override long Seek(long offset, SeekOrigin origin) => throw new NotSupportedException();
    public override void SetLength(long value) => throw new NotSupportedException();
}
