using System.Text.RegularExpressions;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Something that a lodger has been through lately, in words and small pictures.</summary>
sealed partial class UILodgerLogItem : Element
{
    const float High = 104;

    readonly Card line = new Card(gap: 6, padding: 16).Fill();
    readonly List<Element> pieces = [];

    public UILodgerLogItem()
    {
        Height = High;
        Add(line);
    }

    [GeneratedRegex(@"(\{.*?\})")]
    private static partial Regex Places();

    static string TextOf(LodgerLogData entry) => ConfigManager.Instance.GetCfgContext(entry.lt switch
    {
        LodgerLogEnum.SATIETY_STATE => entry.st.FirstOrDefault() switch { "BF101" => "TSCL001", "BF102" => "TSCL002", "BF103" => "TSCL003", "BF104" => "TSCL004", _ => "" },
        LodgerLogEnum.BONUS => "TSCL005",
        LodgerLogEnum.SCHEME => "TSCL006",
        LodgerLogEnum.SICK_STATE => "TSCL007",
        _ => "",
    });

    /// <summary>There are words for it, and how somebody was is still how he is.</summary>
    public static bool CanShow(LodgerLogData entry) => TextOf(entry) != "" && entry.st.TrueForAll(state => GameManager.selfGame.Apartment.LodgerGet(entry.lid, true)?.StatusState.Contains(state) == true);

    public void Show(LodgerLogData entry)
    {
        foreach (var old in pieces) old.DestroyNow();
        pieces.Clear();
        var states = new Queue<string>(entry.st);
        // An amount stands before the words that follow its picture.
        string amount = "";
        foreach (var piece in Places().Split(TextOf(entry)).Where(piece => piece != ""))
        {
            if (piece[0] != '{')
            {
                Take(new Label(amount + piece));
                amount = "";
                continue;
            }
            var (picture, gain) = piece switch
            {
                "{banana}" => (Ink.Icon(Coins.Bananas), Numbers.Of(entry.bnn)),
                "{friendliness}" => ("signs/heart-full", Numbers.Gain(entry.fav)),
                "{state}" or "{state1}" or "{state2}" when states.TryDequeue(out var state) => (ConfigManager.Instance.GetCfgStateBuff(state)?.rsrc ?? "", ""),
                _ => ("", ""),
            };
            amount = gain;
            if (piece == "{tenant}" && ConfigManager.Instance.GetCfgLodger(entry.lid) is { } row)
            {
                Take(new Avatar(new Face("lodger", LodgerLook.SkinsOf(row, clothes: GameManager.game.Apartment.LodgerGet(row.ID)?.clothes)), LodgerPicture.ToneOf(row)).Sized(72, 72));
                Take(new Space(16));
                Take(new Strong(row.Name));
                Take(new Space(16));
            }
            else if (picture != "") Take(new Picture(picture).Sized(52, 52));
        }
    }

    void Take(Element piece)
    {
        pieces.Add(piece);
        line.Add(piece);
    }
}
