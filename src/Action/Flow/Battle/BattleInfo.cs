/*
 * Sorts the handles of the fighters into two lists by walking over the normal objects, with Sort
 * called for each.
 */
namespace Qov;

/// <summary>Who stands on which side, found anew in each frame.</summary>
public class BattleInfo
{
    readonly GameObjectManager.CheckObjectFunc checkObjFunc;

    public List<ObjectHandle> teamList { get; } = new(16);
    public List<ObjectHandle> enemyList { get; } = new(32);

    /// <summary>
    /// Made once, so that the walk in each frame needs no new delegate.
    /// </summary>
    public BattleInfo() => checkObjFunc = Sort;

    public void Update()
    {
        Clear();
        GameObjectManager.Instance.CheckAllObject(checkObjFunc, GameObjectManager.ObjectType.Normal);
    }

    public void Clear()
    {
        teamList.Clear();
        enemyList.Clear();
    }

    bool Sort(ObjectHandle handle, QovObject item)
    {
        // Whoever isn't on the enemy's side counts as team.
        if (item is CharacterObject character && !character.IsCharacterAttribute(CharacterAttribute.MapGimmick)) // nobody fights those
            (character.Side == CharacterSide.Enemy ? enemyList : teamList).Add(handle);
        // Also for what was passed over, so that the walk goes on.
        return true;
    }
}
