namespace Lamplight.Rules;

partial class ConfigManager
{
    /// <summary>Name of a request in the code → its name on the wire.</summary>
    [Table("client/NetworkServer")] public Dictionary<string, string> _opCodeServer = [];

    public string? GetOpCodeServer(string opCode) => _opCodeServer.GetValueOrDefault(opCode);
}
