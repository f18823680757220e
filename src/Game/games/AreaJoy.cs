using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>The games room: piano and chess table begin their own games.</summary>
public sealed class AreaJoy() : AreaScene(EnumArea.Joy)
{
    public void OnGameClick(string game) => GameManager.PlaySmallGame(game);
}
