using System.Net;
using Lamplight.Engine;

namespace Lamplight.Game;

// One file after the other, each checked before it is kept.
partial class UIUpdate
{
    const float SpeedEvery = 1;
    /// <summary>So much more than the server has told of takes its place without a question: of a pack he only tells how large it is before it is opened, of a file perhaps nothing.</summary>
    const long Heavy = 64 << 20;

    long _downloadTotal, _unpacked, _agreed;

    IEnumerator<Wait?> DoUpdate()
    {
        (_downloadTotal, _unpacked, _agreed) = (0, 0, _full ? Total + Heavy : Heavy);
        int done = 0;
        foreach (var change in _changedFiles.ToArray())
        {
            // A file may have told of no size; a pack has.
            if (_full) _progress.Value = done++ / (double)_changedFiles.Count;
            var call = WebPages.Load(_hotupdatePath + change.File, change.Size);
            yield return Wait.For(Watch(call));
            _downloadTotal += call.Received;
            // A pack that is gone is not needed any more.
            if (!_full && call.Status == 404) continue;
            if (!call.IsSuccess) { Ask(_full ? Lost(change.File, call) : $"{call.Status}资源获取失败{change.File.Split('.')[0]}，是否尝试重试？"); yield break; }
            if (ContentFiles.DigestOf(call.Data) != change.Digest) { Ask("资源校验失败，是否尝试重试？"); yield break; }
            _unpacked += _full ? call.Data.Length : ContentFiles.SizeOf(call.Data);
            if (_unpacked >= _agreed)
            {
                bool agreed = false;
                Ask($"{(_full ? "一共" : "解开后")}要占 {Sizes.Of(_unpacked)}，放得下吗？", () => agreed = true, "放得下");
                yield return Wait.Until(() => agreed);
                _agreed = 2 * _unpacked;
            }
            if (_full) { ContentFiles.Write(change.File, call.Data); continue; }
            ContentFiles.Unpack(change.File, call.Data);
            Updates.Patch = Math.Max(Updates.Patch, int.Parse(change.File.Split('/')[0]));
        }
        _downloadText.Text = _speedText.Text = "";
    }

    static string Lost(string file, HttpCall call) => $"资源更新失败，请重试{file}--" + (call.State == HttpState.Finished ? $"{(HttpStatusCode)call.Status}" : "");

    /// <summary>Shows how far a download is, until it ends. What is small comes without many words.</summary>
    IEnumerator<Wait?> Watch(HttpCall call)
    {
        var clock = App.Current.Clock;
        long last = 0, total = Total;
        double since = clock.Unscaled;
        while (!call.IsOver)
        {
            long received = _downloadTotal + call.Received;
            if (!_full) _progress.Value = received / (double)Math.Max(1, total);
            if (total < Noticed) { yield return null; continue; }
            _text.Text = $"({Sizes.Of(received)}/{Sizes.Of(total)})";
            if (call.Total > 0) _downloadText.Text = $"{Sizes.Of(call.Received)} / {Sizes.Of(call.Total)}";
            if (clock.Unscaled - since >= SpeedEvery)
            {
                _speedText.Text = Sizes.Of((long)((received - last) / (clock.Unscaled - since))) + "/s";
                (last, since) = (received, clock.Unscaled);
            }
            yield return null;
        }
    }
}
