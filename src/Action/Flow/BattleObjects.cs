namespace Qov;

/// <summary>All that stands in the battle by hand, hidden and shown as a whole.</summary>
public static class BattleObjects
{
    /// <summary>What lies over the battle stays.</summary>
    static readonly string[] kept = ["BattleUI", "VSBattleUI", "VSBattleStartCutUI", "VSBattleFinish"];

    extension(PauseManager pause)
    {
        public void SetBattleObjectActive(bool flag)
        {
            pause.ActiveMapRoot(flag);
            pause.ActiveCharacterRoot(flag);
            pause.ActiveActionObjectRoot(flag);
        }

        /// <summary>Its points stay: whoever comes meanwhile finds his place.</summary>
        public void ActiveMapRoot(bool flag)
        {
            var screen = BattleManager.Instance.vsMode ? ScneType.VSBattle : ScneType.Battle;
            var roots = GameSceneSetManager.Instance.GetSceneSetRootObjectList(screen, static scene => !kept.Contains(scene));
            foreach (var item in roots ?? [])
                if (!AreaPosData.IsUniquePosName(item.Name))
                    item.Active = flag;
        }
    }
}
