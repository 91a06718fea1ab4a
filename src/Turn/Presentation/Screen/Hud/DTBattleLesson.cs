namespace Qov.dtbattle;

/// <summary>
/// Tells somebody new what the diamonds on a command and the arrows beside an enemy mean: each where he sees them, while he chooses.
/// </summary>
public partial class DTBattleLesson : Component
{
    /// <summary>So often he chooses with the words before his eyes. Then he knows.</summary>
    const int TimesToLearn = 3;

    /// <summary>The diamonds, the arrows.</summary>
    [Authored] List<Animator> lessonList;
    [Authored] BattleTeamsUI teams;

    readonly bool[] isShown = new bool[2];
    bool isAsked;

    static SaveDataSystem Settings => SaveDataManager.Instance.systemSettings;

    static ref int Told(int lesson) => ref lesson == 0 ? ref Settings.TurnCostsTold : ref Settings.TurnTypesTold;

    /// <summary>The player hasn't chosen often enough yet to know how.</summary>
    public static bool IsForBeginner => Settings.TurnCostsTold < TimesToLearn;

    protected override void OnFrame()
    {
        Show(0, isAsked);
        Show(1, isAsked && teams.ShowsAffinity);
    }

    void Show(int lesson, bool isWanted)
    {
        isWanted &= Told(lesson) < TimesToLearn;
        if (isShown[lesson] == isWanted)
            return;
        isShown[lesson] = isWanted;
        lessonList[lesson].SetTrigger(isWanted ? "In" : "Out");
    }

    public void Begin() => isAsked = true;

    /// <param name="hasChosen">He has done it himself: nobody learns from minds that play for him.</param>
    public void End(bool hasChosen)
    {
        isAsked = false;
        if (!hasChosen || !isShown.Contains(true))
            return;
        for (int i = 0; i < isShown.Length; i++)
            Told(i) += isShown[i] ? 1 : 0;
        SaveDataManager.Instance.SaveSystemData(Settings);
    }
}
