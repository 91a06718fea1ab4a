using static Qov.EventRankingResultInfo;

namespace Qov;

/// <summary>
/// What quests, and the screens that lie over a battle, want of it. Each of the two answers for itself; what it doesn't say is as here.
/// </summary>
public interface IBattle
{
    bool IsRunning => false;

    /// <summary>The player moves his fighter himself.</summary>
    bool IsByHand => false;

    // The way into it

    /// <summary>That of the stage which the player has chosen.</summary>
    /// <param name="fromScript">A story covers the picture.</param>
    void StartQuest(bool fromScript) { }

    /// <summary>Against another player's team.</summary>
    void StartMatch(PvpBattleStartResponse start) { }

    /// <summary>Against an uninvited guest.</summary>
    void StartRaid(RaidStartResponse start) { }

    // The way through it

    int AreaIndex => 0;
    int AreaCount => 1;

    /// <summary>The label of what the player has to do in this area.</summary>
    string? Goal => null;

    /// <summary>The label of the boss who was beaten in this area.</summary>
    string? FallenBoss => null;

    bool IsTimeStopped => false;

    /// <summary>What strengthens the whole team against an uninvited guest.</summary>
    IReadOnlyList<AbilityInfo> SortieAbilities => [];

    /// <summary>What a ranking counts; nothing where none is kept.</summary>
    IReadOnlyList<EventRankingData> Scores => [];

    /// <summary>Who fights on a side, and in words what makes each of them stronger or weaker now.</summary>
    List<(BaseStatueInfo Statue, string Text)> Describe(CharacterSide side) => [];

    // What stories do to it

    void ShowMap(bool show) { }
    void ShowCharacters(bool show) { }

    /// <summary>Only where turns are taken.</summary>
    /// <param name="percent">Of the full gauge.</param>
    void SetReversalGauge(int percent) { }

    /// <summary>Who has 100 acts next.</summary>
    void SetPlayerGauges(int value) { }
    void BuffPlayers(string buffId) { }

    /// <param name="uses">How often it works.</param>
    void AffectPlayers(string affectId, int uses) { }

    // What its screens do with it

    /// <summary>While the menu is open.</summary>
    void Pause() { }
    void Resume() { }

    /// <summary>Something of its display was switched on or off.</summary>
    void OnOptionsChanged() { }

    /// <summary>At once, whatever it is doing.</summary>
    void GiveUp() { }

    /// <summary>It is lost, and the player has answered whether it shall go on.</summary>
    void Answer(bool goesOn) { }
}
