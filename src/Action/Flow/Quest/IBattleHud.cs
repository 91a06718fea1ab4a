namespace Qov;

/// <summary>What a quest tells the display that lies over its battle.</summary>
public interface IBattleHud
{
    /// <summary>An area was loaded.</summary>
    void InitVorlanQuestInfo() { }

    /// <summary>How much the boss still bears is shown from now on.</summary>
    void StartBossGauge(ObjectHandle boss) { }

    /// <summary>Whose HP stand above the whole fight.</summary>
    ObjectHandle Boss => default;
}
