using System.Security.Cryptography;
using System.Text;

namespace Lamplight.Rules;

/// <summary>The lines of updates: what all players get, and what is still tried out.</summary>
public enum UpdatePath { Desktop, Trial }

/// <summary>Answer of the update service: which server a player goes to, what he downloads before, and whether he may come in.</summary>
public sealed class HttpHotUpdateData
{
    public int code;
    public Data? data;

    public sealed class Data
    {
        /// <summary>How far a player is patched: one whom nobody knows yet, most, and those with a permission up to 99 and above. Below zero, all files are compared instead of packs added.</summary>
        public int patch_first, patch_normal, patch_abtest, patch_intest;
        /// <summary>Where the game server is, if not at the address that the player has given: by patch, and by the version of the game, which goes before.</summary>
        public Dictionary<string, string> ws_urls = [], version_urls = [];
        /// <summary>By the number of an account.</summary>
        public Dictionary<string, int> permissions = [];
        /// <summary>Packs that nobody needs any more.</summary>
        public List<int> patch_skips = [];
        /// <summary>Versions that may not come in any more.</summary>
        public List<string> obsolete = [];
        /// <summary>Attempts and seconds; 0 changes nothing.</summary>
        public int connect_try_max, connect_timeout, request_timeout;
        /// <summary>Who has a lower permission stays outside.</summary>
        public int is_shutdown;
        public string shutdown_msg = "";
        /// <summary>1: players tell when they were born, and minors come in only from eight to nine in the evening, from Friday to Sunday and on these days, "2027-10-01".</summary>
        public int identity;
        public List<string> holidays = [];
        /// <summary>The number of the server itself, whatever address it has.</summary>
        public string server = "";

        public int PermissionOf(string uid) => permissions.GetValueOrDefault(uid);

        public int PatchOf(string uid) => uid == "" ? patch_first : PermissionOf(uid) switch
        {
            <= 0 => patch_normal,
            < 100 => patch_abtest,
            _ => patch_intest,
        };
    }
}

/// <summary>A server's answer to a player who knows it by another address: that it knows his house, too. Neither of them shows the key.</summary>
public sealed class HouseProof
{
    public string proof = "";
    /// <summary>By the spare keys of the house.</summary>
    public List<string> others = [];

    public bool Knows(string key, string question) => Of(Hash(key), question) is var right && (proof == right || others.Contains(right));

    /// <summary>All that a server keeps of a key.</summary>
    public static byte[] Hash(string key) => SHA256.HashData(Encoding.UTF8.GetBytes(key));

    /// <param name="question">Made up for this once.</param>
    public static string Of(byte[] hash, string question) => Convert.ToHexStringLower(HMACSHA256.HashData(hash, Encoding.UTF8.GetBytes(question)));
}
