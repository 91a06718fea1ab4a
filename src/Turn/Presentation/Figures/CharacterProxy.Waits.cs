namespace Qov.dtbattle;

// What the battle waits for: that it has done what was asked of it, and stands in its place.
public sealed partial class CharacterProxy
{
    /// <summary>Nothing that a figure does takes so long: the battle goes on without it.</summary>
    const double LongestAct = 30;

    enum Way { None, GetsUp, Reels, Walks }

    readonly Wait hasActed, hasArrived, hasFelt;
    double actingSec;
    bool endsInPause;
    Way way;
    HashString wayActionSet;

    /// <summary>Until the set that was asked for has done its work. One that never says so must not end the battle.</summary>
    /// <param name="endsInPause">Also if it stands still in the middle of it.</param>
    public Wait UntilActed(bool endsInPause = false)
    {
        this.endsInPause = endsInPause;
        actingSec = 0;
        return hasActed;
    }

    bool HasActed()
    {
        bool isPaused = IsPause(true);
        actingSec += isPaused ? 0 : Clock.Delta; // who stands still can't end anything
        if (!RequestedActionSetRunning || (endsInPause && isPaused) || IsGone)
            return true;
        if (actingSec < LongestAct)
            return false;
        Log.Error($"{LongestAct} s were not enough for {CharacterId} to end the action set {CurrentActionSetId}");
        SetActionDone();
        OnActionIdle();
        return true;
    }

    /// <summary>The battle may be over and cleared.</summary>
    bool IsGone => Manager.GetCharacterProxy(Handle) != this;

    /// <summary>Until what a buff looks like as it comes has been seen.</summary>
    public Wait UntilFelt => hasFelt;

    /// <summary>Goes to where it belongs, if it isn't there.</summary>
    public Wait WalkToPlace(HashString actionSet)
    {
        wayActionSet = actionSet;
        if (IsDown)
        {
            way = Way.GetsUp;
            UntilActed(endsInPause: true);
        }
        else
            SetOut();
        return hasArrived;
    }

    void SetOut()
    {
        const int OnlyTurns = 1;
        CurrentMoveTargetPosition = StartPosition;
        CurrentMoveTargetRotate = StartRotation;
        bool moves = IsCurrentTargetMove;
        if (moves)
            Manager.SetForcusCamera();
        if (moves || (wayActionSet == GameConst.BattleDtMachPosActionName && !IsFacing(StartRotation)))
        {
            way = Way.Walks;
            SetHitStop(0); // what has stopped him is over
            RequestChangeActionSet(wayActionSet, moves ? 0 : OnlyTurns, default, Nobody, targetPosition: StartPosition);
            UntilActed(endsInPause: true);
        }
        else if (RequestedActionSetRunning && CurrentActionSetId == GameConst.BattleBigDamageActionName)
        {
            way = Way.Reels; // the blow has yet to throw him
            UntilActed(endsInPause: true);
        }
        else
            Arrive();
    }

    void UpdateWay()
    {
        if (way == Way.None || !HasActed())
            return;
        if (way is Way.GetsUp or Way.Reels)
            SetOut();
        else
            Arrive();
    }

    void Arrive()
    {
        way = Way.None;
        GetCharacterObject()?.SetPose(StartPosition, StartRotation);
        // Who acted where he stands may still stand in the end of that, or in a blow that came to nothing.
        bool isStillActing = IsActing && !RequestedActionSetRunning;
        if (isStillActing || CurrentActionSetId == wayActionSet)
            RequestChangeActionSet(GameConst.BattleIdleActionName, 0, default, Self);
    }
}
