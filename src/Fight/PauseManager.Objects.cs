namespace Qov;

// The battle's objects, hidden and shown as a whole: for a special skill's scene, and for stories.
public partial class PauseManager
{
    /// <summary>What lies over the battle stays.</summary>
    static readonly string[] kept = ["BattleUI", "VSBattleUI", "VSBattleStartCutUI", "VSBattleFinish"];

    public void SetBattleObjectActive(bool flag)
    {
        ActiveMapRoot(flag);
        ActiveCharacterRoot(flag);
        ActiveActionObjectRoot(flag);
    }

    public void ActiveCharacterRoot(bool flag) => ActiveRoot(GameConst.CharacterRootName, flag);

    /// <summary>Bullets, and what actions have set up.</summary>
    public void ActiveActionObjectRoot(bool flag) => ActiveRoot(GameConst.ActionObjectRootName, flag);

    static void ActiveRoot(string name, bool flag) => GameSceneManager.Instance.GetSceneRootGameObject("Manager", name)?.Active = flag;

    /// <summary>Its points stay: whoever comes meanwhile finds his place.</summary>
    public void ActiveMapRoot(bool flag)
    {
        var screen = BattleManager.Instance.vsMode ? ScneType.VSBattle : ScneType.Battle;
        foreach (var item in GameSceneSetManager.Instance.GetSceneSetRootObjectList(screen, static scene => !kept.Contains(scene)) ?? [])
            if (!AreaPosData.IsUniquePosName(item.Name))
                item.Active = flag;
    }
}
