namespace Qov;

/// <summary>What story scripts do to a running battle. A battle system signs up in <see cref="Current"/> for as long as its battle
/// lasts.</summary>
public interface IScriptedBattle
{
    /// <summary>Null outside battles.</summary>
    static IScriptedBattle? Current { get; set; }

    void ShowMap(bool show);

    void ShowCharacters(bool show);

    // Only battles of turns have these; the others ignore them.

    /// <param name="percent">Of the full gauge.</param>
    void SetReversalGauge(int percent) { }

    /// <summary>Sets the action gauge of each of the player's statues.</summary>
    void SetPlayerGauges(int value) { }

    void BuffPlayers(string buffId) { }

    /// <param name="turn">How often it is used up.</param>
    void AffectPlayers(string affectId, int turn) { }
}
