namespace Qov;

// The battle as it is stored.
public partial class BattleManager
{
    public BattleBackup? battleBackup { get; private set; }

    /// <summary>In memory only: where a rewind leads to.</summary>
    public void SaveMemoryBattleBackup(bool isAreaBegin)
    {
        battleBackup ??= new();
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
