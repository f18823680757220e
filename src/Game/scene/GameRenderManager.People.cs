using Lamplight.Rules;

namespace Lamplight.Game;

partial class GameRenderManager
{
    /// <summary>Whoever is in this place by the model can be seen there.</summary>
    void LetPeopleIn(AreaScene scene) => scene.Add(new People(scene.Area, scene is AreaRoom inside ? inside.Room.id : scene.Area == EnumArea.Floor ? CurrentFloor : 0));
}
