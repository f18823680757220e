using System.Text.RegularExpressions;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Makes the texts of the tables ready for the screen.</summary>
public static partial class GameTexts
{
    [GeneratedRegex(@"\{(.*?)\}")] private static partial Regex Places();
    /// <summary>What talks leave out: little faces and the like.</summary>
    [GeneratedRegex(@"[\p{Cs}\p{Co}\p{Cn}\u2702-\u27B0]")] private static partial Regex Strange();

    /// <summary>The short marks of the tables: [red] words, ^ for a new line.</summary>
    public static string ToColoredString(string text) =>
        text.Replace("[", "<color=red>").Replace("]", "</color>").Replace("\\n", "\n").Replace('^', '\n');

    /// <summary>What a player has written, with nothing in it that a label would take for a mark.</summary>
    public static string Plain(string text) => text.Replace('[', '［').Replace(']', '］').Replace('<', '＜').Replace('{', '｛').Replace('}', '｝').Replace('^', '＾').Replace("\\n", "／n");

    /// <summary>The same for a talk.</summary>
    /// <param name="otherwise">Stands where the talk would leave out all of it.</param>
    public static string Plain(string text, string otherwise) =>
        Strange().Replace(text, "").Any(c => char.IsLetterOrDigit(c) || char.IsPunctuation(c) || char.IsSymbol(c)) ? Plain(text) : otherwise;

    /// <summary>Puts names in their places: {NickName}, {lodger:L001}, {Gift:LG1001} … What is put in is not looked at again, or a player's name could grow without end.</summary>
    /// <param name="selfId">The lodger who speaks.</param>
    public static string GetPatternText(string text, string selfId = "") => Strange().Replace(PutNames(text, selfId), "");

    /// <summary>The same for a hint: in it stands what players have written, with all its signs.</summary>
    public static string PutNames(string text, string selfId = "") => Places().Replace(text, place => NameAt(place.Groups[1].Value, selfId) ?? place.Value);

    static string? NameAt(string place, string selfId)
    {
        var tables = ConfigManager.Instance;
        return place.Split(':') switch
        {
            ["clerk", var id, ..] => GameManager.game.Apartment.ClerkGet(id) is { } clerk ? Plain(clerk.Name, "毛球") : "",
            ["lodger", var id, ..] => GameManager.game.Apartment.LodgerGet(id) != null ? tables.GetCfgLodger(id)?.Name : "",
            ["Gift", var id, ..] => tables.GetCfgProp(id)?.Name,
            ["Item", var id, ..] => tables.GetCfgFacilityBase(id)?.Name,
            ["NickName"] => Plain(GameManager.selfGame._nickName, GameData.FirstName),
            ["PlayerName"] => Plain(GameManager.selfGame.PlayerName, "房东"),
            ["UserID"] => GameSaveLoad.UUID,
            ["LodgerSelf"] => tables.GetCfgLodger(selfId)?.Name ?? "",
            _ => "",
        };
    }
}
