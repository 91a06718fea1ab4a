using System.Numerics;

namespace Qov.dtbattle;

// Where it goes and what it throws.
public sealed partial class CharacterProxy
{
    /// <summary>It is there.</summary>
    const float Near = 0.01f;

    /// <summary>A small step isn't made at a run.</summary>
    const float ShortestMoveSec = 0.25f;

    float actionRollValue, actionRollInitialValue, actionMoveValue, escapeCheckSec;
    DelayedLaunch? delayedLaunch;
    BulletManager? bullets;
    DTBattleDirectType actionRollInitialType;
    Vector3 actionMoveTargetPos;

    /// <summary>Bullets that it throws a little later.</summary>
    readonly record struct DelayedLaunch(int BulletId, int EntryId, DTBattleBulletTargetType TargetType, float SecondsLeft);

    static DtBattleDamageParam.Param? Rules =>
        BattleProxy.BattleManager is { } battle ? DtBattleDamageParam.GetParametor(battle.BattleMode) : null;

    /// <summary>Where the targets of its skill stand, and where it goes for that.</summary>
    public Vector3 CurrentTargetPosition { get; set; }
    public Vector3 CurrentMoveTargetPosition { get; set; }
    public Quaternion CurrentMoveTargetRotate { get; set; } = Quaternion.Identity;

    Vector3 Place => GetCharacterObject()?.Position ?? StartPosition;
    Vector3 WayToMoveTarget => (CurrentMoveTargetPosition - Place) with { Y = 0 };
    public bool IsCurrentTargetMove => WayToMoveTarget.Length() >= Near;

    public bool IsFacing(Quaternion rotation)
    {
        const float Nearly = 4;
        return MathF.Abs(AngleTo(Place + Vector3.Transform(Vector3.UnitZ, rotation))) < Nearly;
    }

    public DTBattleRangeType GetTargetRangeType(bool moveSkillFlag)
    {
        if (Rules is not { } rules)
            return DTBattleRangeType.Non;
        int distance = (int)(WayToMoveTarget.Length() * 100);
        ReadOnlySpan<int> limits = moveSkillFlag
            ? [rules.moveSkillRangeNon, rules.moveSkillRangeVeryNear, rules.moveSkillRangeNear, rules.moveSkillRangeFar]
            : [rules.moveRangeNon, rules.moveRangeVeryNear, rules.moveRangeNear, rules.moveRangeFar];
        for (int range = 0; range < limits.Length; range++)
            if (distance < limits[range])
                return (DTBattleRangeType)range;
        return DTBattleRangeType.VeryFar;
    }

    public DTBattleMoveDirectType GetTargetFrontBackType() =>
        MathF.Abs(AngleTo(CurrentMoveTargetPosition)) >= 90 ? DTBattleMoveDirectType.Back : DTBattleMoveDirectType.Front;

    public DTBattleMoveDirectType GetTargetRollType()
    {
        float angle = AngleTo(CurrentMoveTargetPosition);
        if (Rules is not { } rules || MathF.Abs(angle) <= rules.moveRollNon)
            return DTBattleMoveDirectType.Non;
        return angle > 0 ? DTBattleMoveDirectType.Right : DTBattleMoveDirectType.Left;
    }

    /// <summary>In metres, with what stands out over the head.</summary>
    public float Height
    {
        get
        {
            const float Crest = 0.13f, Usual = 1.95f;
            return ModelTable.GetParameter(HashString.Create(CharacterId)) is { } model ? model.hpbarShowOffsetY + Crest : Usual;
        }
    }

    public DTBattleHeightType GetHeightType() =>
        ModelTable.GetParameter(HashString.Create(CharacterId))?.dtBattleHeight ?? DTBattleHeightType.Normal;

    /// <summary>Finds where it must stand for its skill.</summary>
    /// <param name="moves">Otherwise it stays where it is.</param>
    /// <param name="rangeMin">Hundredths of a metre from its targets.</param>
    public void SetSkillTargetPos(bool moves, float rangeMin, float rangeMax)
    {
        var place = CurrentMoveTargetPosition = Place;
        CurrentTargetPosition = Manager.GetTargetPosition(CurrentSkillTargetList) ?? place;
        float distance = Vector3.Distance(place, CurrentTargetPosition);
        if (moves && distance > Near)
            CurrentMoveTargetPosition = Vector3.Lerp(place, CurrentTargetPosition, WayIntoRange(distance, rangeMin, rangeMax) / distance);
    }

    /// <summary>How far somebody must go towards his targets; below 0 away from them.</summary>
    /// <param name="rangeMin">Hundredths of a metre.</param>
    public static float WayIntoRange(float distance, float rangeMin, float rangeMax)
    {
        float near = MathF.Min(rangeMin, rangeMax) * 0.01f, far = MathF.Max(rangeMin, rangeMax) * 0.01f;
        return distance - Math.Clamp(distance, near, far);
    }

    // Actions begin a turn or a move when their set is taken up, and lead it on until it answers true

    public void StartActionRollTarget(float speed) => StartActionRollAreaPos(speed, CurrentMoveTargetPosition);

    public void StartActionRollAreaPos(float speed, Vector3 areaPos)
    {
        actionRollValue = speed;
        actionMoveTargetPos = areaPos;
    }

    /// <param name="reverse">Its back faces the point in the end.</param>
    public bool UpdateActionRollTarget(float seconds, bool reverse)
    {
        float angle = AngleTo(actionMoveTargetPos);
        if (reverse)
            angle += angle >= 0 ? -180 : 180;
        return Roll(angle, actionRollValue * seconds);
    }

    public void StartActionRollInitial(float speed, DTBattleDirectType directType)
    {
        actionRollInitialValue = speed;
        actionRollInitialType = directType;
    }

    public bool UpdateActionRollInitial(float seconds)
    {
        var goal = Vector3.Transform(actionRollInitialType == DTBattleDirectType.Reverse ? -Vector3.UnitZ : Vector3.UnitZ, StartRotation);
        return Roll(AngleTo(Place + goal), actionRollInitialValue * seconds);
    }

    /// <param name="step">Degrees; 0 for all at once.</param>
    bool Roll(float angle, float step)
    {
        bool isThere = step == 0 || MathF.Abs(angle) <= step;
        if (GetCharacterObject() is { } model)
            model.Rotation *= Space.Rotation(new Vector3(0, isThere ? angle : MathF.CopySign(step, angle), 0));
        return isThere;
    }

    /// <summary>Degrees; to the right above 0.</summary>
    float AngleTo(Vector3 point)
    {
        if (GetCharacterObject() is not { } model)
            return 0;
        var way = Vector3.Transform(point - model.Position, Quaternion.Inverse(model.Rotation));
        return way is { X: 0, Z: 0 } ? 0 : MathF.Atan2(way.X, way.Z) * 180 / MathF.PI;
    }

    /// <param name="value">Metres a second, or seconds.</param>
    public void StartActionMoveTarget(DTBattleTargetMoveType moveType, float value, Vector3 target)
    {
        bool isTime = moveType == DTBattleTargetMoveType.TimeSec && value > 0;
        float way = (target - Place).Length();
        actionMoveValue = isTime ? WayToMoveTarget.Length() / value : MathF.Min(value, way / ShortestMoveSec);
        actionMoveTargetPos = target;
    }

    public bool UpdateActionMoveTarget(float seconds)
    {
        if (GetCharacterObject() is not { } model)
            return true;
        if (Vector3.Distance(model.Position, actionMoveTargetPos) > Near)
            model.FaceToTargetPosition(actionMoveTargetPos);
        float step = actionMoveValue == 0 ? float.PositiveInfinity : actionMoveValue * seconds;
        var next = model.Position = Approach(model.Position, actionMoveTargetPos, step);
        return next == actionMoveTargetPos;
    }

    /// <summary>One step towards a place. Who is nearly there is there: a hair's breadth may be too little for any step.</summary>
    public static Vector3 Approach(Vector3 from, Vector3 goal, float step)
    {
        float distance = Vector3.Distance(from, goal);
        return distance <= Near || step >= distance ? goal : from + (goal - from) * (step / distance);
    }

    public bool CanStepAside => visibleFlag && !Retired && !EscapeMoveFlag
        && Attribute != CharacterAttribute.Stand && SubAttribute == CharacterSubAttribute.None;

    /// <summary>So near nobody lets somebody pass, and so far he steps aside.</summary>
    public static float EscapeWay => (Rules?.moveEscapeRenge ?? 0) * 0.01f;

    /// <summary>Makes room for somebody who comes this way.</summary>
    public void StartEscapeAction(Vector3 from)
    {
        EscapeMoveFlag = true;
        var way = (Place - from) with { Y = 0 };
        way = way == default ? Vector3.UnitX : Vector3.Normalize(way);
        CurrentMoveTargetPosition = Place + way * EscapeWay;
        RequestChangeActionSet(GameConst.BattleAppealAvoidActionName, 0, default, Nobody);
    }

    /// <summary>Its skill leads it through others: one after the other steps aside.</summary>
    public bool MoveSkillFlag
    {
        get;
        set
        {
            field = value;
            escapeCheckSec = 0;
        }
    }

    void UpdateMoveSkill(float deltaTime)
    {
        if (!MoveSkillFlag || PauseTimeStop || (escapeCheckSec -= deltaTime) > 0)
            return;
        if (Manager.UpdateEscapeCheck(this, allEscape: false))
            escapeCheckSec = Rules?.moveEscapeSec ?? 0;
    }

    // An assist comes for one skill

    /// <summary>It begins beside whom it helps, or before whom it strikes.</summary>
    public void StartAssist(float rangeMin, float rangeMax)
    {
        if (GetCharacterObject() is not { } model || Manager.GetObject(ParrentHandle, ObjectType.Character) is not { } parent
            || Manager.GetTargetPosition(CurrentSkillTargetList) is not { } aim)
            return;
        float near = MathF.Min(rangeMin, rangeMax) * 0.01f;
        var way = aim - parent.Position;
        bool helps = false, isForOne = true;
        foreach (var target in CurrentSkillTargetList)
        {
            helps |= Battle is { teamManager: var teams } && teams.GetTeamType(target) == teams.GetTeamType(Handle);
            isForOne &= target == CurrentSkillTargetList[0];
        }
        if (helps && isForOne && near < Beside)
            CurrentMoveTargetPosition = aim + BesideTowardsMiddle(aim, parent.Rotation);
        else if (helps || way.Length() < near)
            CurrentMoveTargetPosition = aim + Vector3.Transform(new Vector3(0, 0, near), parent.Rotation);
        else
            CurrentMoveTargetPosition = aim - Vector3.Normalize(way) * near;
        model.SetPose(CurrentMoveTargetPosition, parent.Rotation);
        model.FaceToTargetPosition(aim);
        Appear();
        NextActionVisibleFlag = true;
    }

    /// <summary>Where somebody stands who helps one alone.</summary>
    const float Beside = 1.1f;

    static Vector3 BesideTowardsMiddle(Vector3 place, Quaternion rotation)
    {
        var right = Vector3.Transform(Vector3.UnitX, rotation);
        return right * (Vector3.Dot(Manager.PivotPosition - place, right) < 0 ? -Beside : Beside);
    }

    // What it throws

    public void LaunchBullet(int bulletId, int entryId, BulletLaunchParameter? launch = null) =>
        bullets?.LaunchBullet(bulletId, entryId, launch);

    /// <summary>One falls on each of its targets, as many as there are bullets.</summary>
    public void LaunchBulletCurrentTargets(int bulletId, int entryId)
    {
        int left = bullets?.GetPoolNum(bulletId) ?? 0;
        foreach (var handle in CurrentSkillTargetList)
            if (left > 0 && Manager.GetObject(handle, ObjectType.Character) is { } target)
            {
                left--;
                bullets?.LaunchBullet(bulletId, entryId, new(target.Position, target.Rotation, target.Handle));
            }
    }

    public void KillBullets() => bullets?.KillAll();
    public void PauseBullets() => bullets?.PauseAll();
    public void EraseBullets() => bullets?.EraseAll();
    public void EraseBullets(int bulletId) => bullets?.EraseBullets(bulletId);
    public bool IsActiveBulletExist(int bulletId) => bullets?.IsActiveBulletExist(bulletId) == true;
    public void IgniteBullets(int bulletId) => bullets?.IgniteBullets(bulletId);

    /// <summary>One waits at a time.</summary>
    public void SetBulletDelayInfo(int bulletId, int entryId, DTBattleBulletTargetType targetType, float seconds)
    {
        delayedLaunch = new(bulletId, entryId, targetType, seconds);
        UpdateBulletDelay(0);
    }

    void UpdateBulletDelay(float deltaTime)
    {
        if (delayedLaunch is not { } launch)
            return;
        launch = launch with { SecondsLeft = launch.SecondsLeft - deltaTime };
        delayedLaunch = launch.SecondsLeft > 0 ? launch : null;
        if (launch.SecondsLeft > 0)
            return;
        if (launch.TargetType == DTBattleBulletTargetType.Target)
            LaunchBulletCurrentTargets(launch.BulletId, launch.EntryId);
        else
            LaunchBullet(launch.BulletId, launch.EntryId);
    }

    /// <summary>How much of it is seen, 1 for all.</summary>
    public float GetDitherValue() => look.Dither.Value;

    public void SetDitherValue(float value, float seconds) => look.Dither.Set(value, seconds);
}
