namespace Qov;

// The battle as it is stored.
public partial class BattleManager
{
    public BattleBackup? battleBackup { get; private set; }

    /// <summary>In memory only: where a rewind leads to.</summary>
    /// <param name="isAreaBegin">What the battle has brought is stored then, and stays as it was: all that happens in the area happens
    /// again.</param>
    public void SaveMemoryBattleBackup(bool isAreaBegin)
    {
        battleBackup = isAreaBegin ? Tally.Copy<BattleBackup>() : battleBackup ?? new();
        battleBackup.Update(isAreaBegin);
    }

    public void SaveBattleBackup(bool isAreaBegin)
    {
        SaveMemoryBattleBackup(isAreaBegin);
        SaveDataManager.Instance.SaveBattleBackupData(battleBackup!);
    }

    /// <summary>Nothing, if none fits.</summary>
    public void LoadBattleBackup(VorlanQuest quest) =>
        battleBackup = SaveDataManager.Instance.LoadBattleBackupData<BattleBackup>() is { } stored && stored.Fits(quest) ? stored : null;
}
