namespace Qov;

/// <summary>Who belongs to whom.</summary>
public static class BattleUtility
{
    /// <summary>The character itself, or the one that a paired figure fights beside.</summary>
    public static CharacterObject? GetStatueMainCharacter(CharacterObject? character) =>
        character?.IsCharacterAttribute(CharacterAttribute.Sub) == true ? character.PairCharacter : character;

    /// <summary>Of a character or of a bullet's owner.</summary>
    public static CharacterSide GetObjectCharacterSide(ObjectHandle handle, CharacterSide otherwise) =>
        GameObjectManager.Instance.GetObjectFromAllType(handle) switch
        {
            CharacterObject character => character.Side,
            BulletObject bullet => bullet.Side,
            _ => otherwise,
        };

    /// <summary>Who summoned it, or the one who has thrown this bullet.</summary>
    public static CharacterObject? GetSkillCharacterParent(QovObject? item) =>
        GetBulletThrower(item) is { ParentCharacterHandle: { Valid: true } parent }
            ? GameObjectManager.Instance.GetObject<CharacterObject>(parent) : null;

    /// <summary>A character itself, or the one who has thrown this bullet.</summary>
    public static CharacterObject? GetBulletThrower(QovObject? item) =>
        (item is BulletObject bullet ? bullet.Thrower : item) as CharacterObject;
}
