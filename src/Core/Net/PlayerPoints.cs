namespace Qov;

/// <summary>The player's points as they stand now: between two replies they recover on this machine's clock.</summary>
public static class PlayerPoints
{
    static ConfigInfo Config => SystemConfigManager.Instance.SystemConfig ?? new ConfigInfo();

    extension(UserInfo player)
    {
        LocalCalcTimeInfo Stamina => Begun(player.staminaLocalInfo, player.staminaMaxTime, Config.apOneRecoveryTime);
        LocalCalcTimeInfo Battle => Begun(player.bpLocalInfo, player.battlePointMaxTime, Config.bpOneRecoveryTime);
        LocalCalcTimeInfo Raid => Begun(player.rpLocalInfo, player.raidPointMaxTime, Config.rpOneRecoveryTime);

        /// <summary>Notes the moment of the reply that brought the player.</summary>
        public void InitUpdate() => _ = (player.Stamina, player.Battle);

        /// <summary>A newcomer needs no stamina, so nobody counts for him when it is back.</summary>
        public TimeSpan GetStaminaRecoveryTimeSpan() =>
            player.NeedsNoStamina ? TimeSpan.Zero : player.Stamina.GetRecoveryTimeSpan(Clock.Now);

        public int GetCurrentStamina() => player.Stamina.GetCurrentValue(player.staminaPt, player.staminaMax, Clock.Now);
        public TimeSpan GetBattlePointRecoveryTimeSpan() => player.Battle.GetRecoveryTimeSpan(Clock.Now);
        public int GetCurrentBattlePoint() => player.Battle.GetCurrentValue(player.battlePoint, player.battlePointMax, Clock.Now);
        public TimeSpan GetRaidPointRecoveryTimeSpan() => player.Raid.GetRecoveryTimeSpan(Clock.Now);
        public int GetCurrentRaidPoint() => player.Raid.GetCurrentValue(player.raidPoint, player.raidPointMax, Clock.Now);

        public bool NeedsNoStamina => player.apUnlimitedFlg == BoolType.True;

        /// <summary>Whether the player can pay so much stamina. It spends nothing.</summary>
        public bool TryUseStamina(int useStaminaValue) => player.NeedsNoStamina || player.GetCurrentStamina() >= useStaminaValue;
    }

    extension(StageInfo stage)
    {
        /// <summary>The stamina that this player pays for it.</summary>
        public int StaminaPrice =>
            RequestResponseManager.Instance.responseCacheManager.userInfo is { NeedsNoStamina: true } ? 0 : stage.useStamina;
    }

    extension(PvpTeamInfo team)
    {
        /// <summary>How long the team still rests.</summary>
        public TimeSpan GetRecoveryTimeSpan() =>
            Begun(team.recoveryCalcInfo ??= new(), team.recoveryTime, 1).GetRecoveryTimeSpan(Clock.Now);

        /// <summary>The team is beaten and can't be changed.</summary>
        public bool IsFormationInterval => team.hp <= 0 && team.GetRecoveryTimeSpan() > TimeSpan.Zero;

        /// <summary>It rests, fights or is tired: nobody may change it.</summary>
        public bool IsFormationBlocked => team.IsFormationInterval || team.useFlg == 1 || team.fatiguCount > 0;
    }

    static LocalCalcTimeInfo Begun(LocalCalcTimeInfo value, string maxTime, int oneRecoveryTime)
    {
        value.InitRecoverValue(maxTime, oneRecoveryTime, RequestResponseManager.Instance.serverTime, Clock.Now);
        return value;
    }
}
