using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>The games room: the piano begins its own game, the chess table has several.</summary>
public sealed class AreaJoy() : AreaScene(EnumArea.Joy)
{
    public void OnGameClick(string game) => GameManager.PlaySmallGame(game);
    public void OnTableClick() => UIGameTable.Show();
}
