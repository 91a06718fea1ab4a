using System.Collections;

namespace Qov.dtbattle;

/// <summary>What the battle wants next of its scenes.</summary>
public enum NextSceneControllType { None, Stay, NextArea, Result, Failed, Retired, ContinueCheck }

/// <summary>
/// Leads a battle from area to area. This one knows what the rules need, and in which order; the controllers of the modes
/// fill in what the player sees of it.
/// </summary>
public class BaseBattleSceneController(BattleManager battle)
{
    protected BattleManager Battle => battle;

    /// <summary>Areas loaded so far.</summary>
    public int sceneLoadCount { get; set; }
    public int currentAreaIdx { get; set; }
    public int areaMaxNum => battle.sceneControllData.GetAreaNum();
    public bool IsEnableProcessNextArea => currentAreaIdx + 1 < areaMaxNum;

    public void NextArea() => currentAreaIdx++;

    public virtual void Clean() { }

    /// <param name="onLoad">Sets the area up; none once the battle is over.</param>
    public IEnumerator? SceneControll(NextSceneControllType next, Func<IEnumerator>? onLoad) => next switch
    {
        NextSceneControllType.NextArea => (nextArea ??= new(OnNextArea)).With(onLoad),
        NextSceneControllType.Stay => OnStay(),
        NextSceneControllType.ContinueCheck => OnContinueCheck(),
        NextSceneControllType.Result => OnResult(),
        NextSceneControllType.Failed or NextSceneControllType.Retired => OnFailed(),
        _ => null,
    };

    Steps<Func<IEnumerator>?>? nextArea;

    IEnumerable OnNextArea(Given<Func<IEnumerator>?> given)
    {
        var onLoad = given.Value;
        yield return battle.WaitAllDeadCharacterRetired();
        battle.reversalManager.EndAreaBattle();
        battle.actionGaugeManager.ReadyNextArea();
        var backup = battle.backupData;
        bool isRestored = sceneLoadCount == 0 && !backup.IsNewData;
        if (isRestored)
            currentAreaIdx = backup.currentAreaIdx;

        if (OnBaseLoadWait() is { } load)
            yield return load;
        if (onLoad is not null)
            yield return onLoad();
        if (OnAfterLoadWait(isRestored) is { } story)
            yield return story;

        if (isRestored)
            backup.LoadAfter(battle);
        battle.battleLogManager.UpdateTeamInfo();
        battle.characterManager.StatusInitialize(isRestored);
        if (isRestored)
        {
            battle.UpdateConditions();
            foreach (var character in battle.characterManager.All)
                character.Affects.ResumeConditions();
        }
        else
        {
            battle.timeStopManager.Init();
            battle.timeSkipManager.Init();
        }
        bool isStart = battle.actionGaugeManager.CurrentTurn == 0;
        if (isStart)
            battle.SetCharacterDefaultPos(checkAttributeStartPos: true);
        if (OnLoadEndWait(isRestored, isStart) is { } introduction)
            yield return introduction;
        if (isStart || isRestored)
            battle.SetCharacterDefaultPos(checkAttributeStartPos: false);
        if (OnStart(isStart) is { } opening)
            yield return opening;
        battle.SetBattleUIMode(ShowMode.SkillErase);
        sceneLoadCount++;
        battle.reversalManager.StartAreaBattle();
        battle.timeStopManager.ResumeEffect();
        battle.timeSkipManager.ResumeEffect();
        if (isRestored)
            backup.ShowPanels(battle);
        battle.UpdateAllTeamUI(TeamType.Player);
        battle.UpdateAllTeamUI(TeamType.Enemy);
        if (battle.IsStored)
            backup.Save(battle);
        else
            backup.Update(battle); // how the area began, for those who turn time back
    }

    /// <summary>The area's scenes come.</summary>
    protected virtual IEnumerator? OnBaseLoadWait() => null;

    /// <summary>Loads and makes the figures: the enemies, and the first time the player's team.</summary>
    internal protected virtual IEnumerator? OnStatueLoad(bool isFirst) => null;

    /// <summary>The characters are there; the area's story begins.</summary>
    protected virtual IEnumerator? OnAfterLoadWait(bool isRestored) => null;

    /// <summary>All is set up: the boss is introduced.</summary>
    protected virtual IEnumerator? OnLoadEndWait(bool isRestored, bool isStart) => null;

    /// <summary>Everybody stands in his place: the battle is opened.</summary>
    protected virtual IEnumerator? OnStart(bool isStart) => null;

    protected virtual IEnumerator? OnStay() => null;

    /// <summary>An area's script.</summary>
    public virtual IEnumerator? OnScriptRun(string scriptPackName) => null;

    /// <summary>Offers to go on after a defeat. With nobody to ask the battle is given up.</summary>
    protected virtual IEnumerator? OnContinueCheck()
    {
        battle.Retire();
        return null;
    }

    protected virtual IEnumerator? OnResult() => null;

    protected virtual IEnumerator? OnFailed() => null;
}
