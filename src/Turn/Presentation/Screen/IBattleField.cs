using System.Collections;
using System.Numerics;

namespace Qov.dtbattle;

/// <summary>The field with its figures, as the display needs it. Every answer is that of an empty one.</summary>
public interface IBattleField
{
    /// <summary>There is something to see.</summary>
    bool IsShown => false;

    /// <summary>An area's map is there: brings who fights on it; the player's team only the first time.</summary>
    IEnumerator? LoadFigures(BattleManager battle, bool isFirst) => null;

    /// <summary>The battle is over.</summary>
    void Dispose() { }

    /// <summary>The middle of a figure in the picture, 1600 by 900, or the point over its head; null when it can't be seen.</summary>
    Vector2? GetPicturePoint(ObjectHandle handle, bool isOverHead = false) => null;

    /// <summary>He acts, or it happens to him; everybody while nobody acts.</summary>
    bool HasPart(ObjectHandle handle) => true;

    /// <summary>Whose figure is at this point of the picture.</summary>
    ObjectHandle Pick(Vector2 picturePoint) => default;

    /// <summary>Moves the camera; null when it is there at once.</summary>
    IEnumerator? CameraSet(BattleCameraCommand command) => null;

    // The map around the figures

    void UpdateSettings() { }
    void MapShow(bool show) { }
    void ShowActionObject(bool show) { }
    void ShowSpSkillScene(bool show) { }
}

sealed class EmptyField : IBattleField;
