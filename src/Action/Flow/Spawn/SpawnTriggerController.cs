namespace Qov;

/// <summary>A zone of the map. Its wave comes when somebody of the player's side walks in.</summary>
public partial class SpawnTriggerController : Component, ITouch
{
    public bool isTriggered { get; private set; }

    public void OnTouch(Shape own, Shape other, bool isNew) =>
        isTriggered |= other.Get<CharacterObject>() is { Side: CharacterSide.Player };
}
