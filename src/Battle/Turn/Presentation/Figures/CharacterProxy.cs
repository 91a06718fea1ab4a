using System.Numerics;

namespace Qov.dtbattle;

/// <summary>
/// What is seen of one character of the turn battle. The engine's <see cref="Character"/> decides what happens, the proxy shows it: plays
/// action sets and effects, moves the model, lets hits be felt. There is one for each model, also for paired figures and those
/// that skills call.
/// </summary>
public sealed partial class CharacterProxy(ObjectHandle handle, CharacterAttribute attribute, string characterId)
{
    // Who it is

    public ObjectHandle Handle => handle;
    public CharacterAttribute Attribute => attribute;
    public CharacterSubAttribute SubAttribute { get; set; }

    /// <summary>The name of its model.</summary>
    public string CharacterId => characterId;

    public string StatueId { get; private set; } = "";
    public string PersonalId => StatueActionResourceUtil.GetPersonalIdFromCharacterId(CharacterId);
    public int PersonalIdValue => int.TryParse(PersonalId, out int id) ? id : 0;

    /// <summary>Which of the person's statues it is: the last two digits of the statue's id.</summary>
    public int ClassificationIdValue => StatueId.Length >= 2 && int.TryParse(StatueId.AsSpan(StatueId.Length - 2), out int id) ? id : 0;

    public int Rare { get; private set; } = 3;
    public StatueCueSheetKey StatueCueSheetKey { get; set; }
    public SkillCharacterType SkillCharacterType { get; set; }

    /// <summary>None while the model isn't there.</summary>
    public CharacterObject? GetCharacterObject() => CharacterProxyManager.Instance.GetObject(Handle, ObjectType.Character) as CharacterObject;

    public bool HasStatueAttribute(StatueAttributeType wanted) => false;

    // Whom it belongs to

    public ObjectHandle ParrentHandle { get; set; }
    public List<ObjectHandle> ChildHandle { get; } = [];

    // How it is

    public bool visibleFlag { get; private set; } = true;
    public bool Retired { get; set; }
    public bool DieActionFlag { get; set; }
    public bool PauseTimeStop { get; private set; }
    public bool EscapeMoveFlag { get; set; }
    public bool ExSpSkillSceneCharacter { get; set; }

    /// <summary>The player touched it in this frame.</summary>
    public bool MyPageTouch { get; set; }

    public Vector3 StartPosition { get; set; }
    public Quaternion StartRotation { get; set; } = Quaternion.Identity;

    public void SetVisibility(bool visible) => GetCharacterObject()?.SetVisibility(visible);

    public void SetWexelVisibility(bool visible) { }

    /// <summary>Leaves the stage for good, or until somebody revives it.</summary>
    public void SetRetire() => Retired = true;

    public void SetBeginTimeStopPause(bool paused) => PauseTimeStop = paused;
    public void SetSpSkillPause(bool paused) { }
    public bool IsPause(bool pauseCheck) => PauseTimeStop;
    public void SetHitStop(float seconds, bool fromPair) { }
}
