namespace Qov;

/// <summary>
/// In a rush some fight with more than their own strength. Whoever unites his team pays with his HP, and what he has burnt makes the others
/// stronger for good. Whoever is a loner takes: the others bleed, and lend him what they are best at.
/// </summary>
public sealed class RushBonds
{
    /// <summary>One gauge burns so long; shares of HP are lost in it, a part with each step.</summary>
    const float GaugeSec = 1.5f, StepSec = 0.5f, HealSec = 1;

    const int MostUnited = 18;

    CharacterObject? borrower;
    float lossSec, healSec;

    public void Step(float seconds)
    {
        var led = TeamManager.Instance.GetControllerCharacter();
        var setting = KivakiModeSetting.GetModeSetting(BattleManager.Instance.battleMode);
        if (setting is null || led is not { KivakiMode: true, UsableStatue: false, MyTeam: { } team, Status: { } status }
            || status.IsDead())
        {
            GiveBack(null);
            return;
        }
        bool takes = status.IsKivakiAffectEnable(KivakiAffectType.TeamMemberSacrifice);
        GiveBack(takes ? led : null);
        lossSec += seconds;
        bool bleeds = lossSec >= StepSec;
        if (bleeds)
            lossSec -= StepSec;
        if (bleeds && status.IsKivakiAffectEnable(KivakiAffectType.TeamMemberUnite))
            Bleed(status, setting.uniteHpReduceRate);
        if (takes)
            Take(led, team, setting, bleeds, seconds);
    }

    /// <summary>Nobody else keeps what was lent.</summary>
    void GiveBack(CharacterObject? next)
    {
        if (borrower == next)
            return;
        if (borrower.Exists())
            borrower.Affect.TeamGift = new() { Permille = borrower.Affect.TeamGift.Permille };
        borrower = next;
        lossSec = healSec = 0;
    }

    void Take(CharacterObject led, TeamController team, KivakiModeSetting.BattleModeSetting setting, bool bleeds, float seconds)
    {
        var gift = new TeamGift { Permille = led.Affect.TeamGift.Permille };
        float heals = 0;
        for (int i = 0; i < team.GetTeamMemberNum(); i++)
        {
            if (team.GetUnitCharacter(i) is not { Status: { } member } other || other == led || member.IsDead())
                continue;
            if (bleeds)
                Bleed(member, setting.sacrificeHpReduceRate);
            gift = Lend(gift, member, setting);
            heals += member.GetStatueType() == StatueType.Intelli ? setting.sacrificeIntelliRecoverHpRate : 0;
        }
        led.Affect.TeamGift = gift;
        if ((healSec += seconds) < HealSec)
            return;
        healSec -= HealSec;
        if (heals > 0)
            DoRecoverHealth.Heal(led, (int)heals);
    }

    /// <summary>Never to death.</summary>
    static void Bleed(BaseStatus status, float percent)
    {
        int loss = (int)MathF.Round(status.GetHpMax() * percent * 0.01f * StepSec / GaugeSec);
        status.SetHp(Math.Max(1, status.GetHp() - loss));
    }

    static TeamGift Lend(TeamGift gift, BaseStatus member, KivakiModeSetting.BattleModeSetting setting)
    {
        int offense = member.GetOffensePower(), defense = member.GetDefensePower();
        return member.GetStatueType() switch
        {
            StatueType.Brave => gift with { Defense = gift.Defense + Share(defense, setting.sacrificeBraveAddDEFRate) },
            StatueType.Tenacity => gift with { Offense = gift.Offense + Share(offense, setting.sacrificeTenacityAddATKRate) },
            StatueType.Unity => gift with
            {
                Defense = gift.Defense + Share(defense, setting.sacrificeUniteAddDEFRate),
                SpeedUp = gift.SpeedUp + setting.sacrificeUniteSpeedUpRate,
            },
            StatueType.Maverick => gift with
            {
                Offense = gift.Offense + Share(offense, setting.sacrificeMaverickAddATKRate),
                SpeedUp = gift.SpeedUp + setting.sacrificeMaverickSpeedUpRate,
            },
            _ => gift,
        };
    }

    static int Share(int value, float percent) => (int)MathF.Round(value * percent * 0.01f);

    /// <summary>The rush of one who was led is over: for each gauge that he has burnt the others are a little stronger, and he a little
    /// weaker.</summary>
    public static void OnEnd(CharacterObject led)
    {
        int gauges = BattleManager.Instance.kivakiModeManager.SameControllerCharacterUsedPoint / KivakiModeManager.KivakiGaugePointCapacity;
        if (gauges == 0 || led is not { MyTeam: { } team, Status: { } status } || status.GetStatueType() != StatueType.Unity
            || KivakiModeSetting.GetModeSetting(BattleManager.Instance.battleMode) is not { uniteBonusRate: > 0 and var rate })
            return;
        Strengthen(team, led, gauges * rate * 10, MostUnited * rate * 10);
    }

    /// <param name="step">So much stronger are the others, in thousandths, and so much weaker is he.</param>
    static void Strengthen(TeamController team, CharacterObject led, int step, int most) =>
        team.ExecTeamMember(member =>
        {
            int change = member == led ? -step : step;
            var gift = member.Affect.TeamGift;
            member.Affect.TeamGift = gift with { Permille = Math.Clamp(gift.Permille + change, -most, most) };
        });
}
