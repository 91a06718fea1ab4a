/*
 * Runs timed hazards aimed at the character the player currently controls. The base class counts
 * down one timer with two meanings: the wait until the next try and, once announced, the delay
 * until the strike. Derived classes supply the warning in StartPredict and the strike in Shot, and
 * call the base overrides so that timer and card keep running. Info must be set before the first
 * frame, because cycle, bullet pools and statue are taken from it there.
 */
using System.Numerics;
using static Qov.BattleManager;
using static Qov.PauseManager;

namespace Qov;

/// <summary>A hazard of an area. Now and then it announces itself where the player stands; who is still there then is hit.</summary>
public abstract partial class MapGimmickObject : QovObject
{
    const float CardSeconds = 1.5f;
    const string CardPrefix = "MIND_";

    readonly Random triggerRandom = new((int)TimeManager.Instance.GameTimeSecond);
    /// <summary>
    /// Seconds left: rest for the current wait, cardRest for the warning card, where 0 or less
    /// means that no card is up.
    /// </summary>
    float rest, cardRest;
    int triggeredNum;
    bool isAnnounced;

    public MapGimmickInfo Info { get; set; } = new();

    protected static CharacterObject? Led => TeamManager.Instance.GetCurrentTeamControllerCharacter();

    protected MapGimmickPatternTable.PatternData Pattern => MapGimmickPatternTable.GetParametor(Info.patternId);

    protected override void OnFirstFrame()
    {
        base.OnFirstFrame();
        rest = Info.cycle;
        if (Info.predictMindId == "")
            return;
        // MIND_12 yields 12. A text that holds no number yields 0, and the event is pushed all the
        // same.
        _ = int.TryParse(Info.predictMindId.Replace(CardPrefix, ""), out int mind);
        BattleManager.Instance.PushEvent(BattleEventType.PredictMindInit, null, mind);
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        // Comes before the pause check because the card is held by fewer kinds of pause than the
        // hazard.
        UpdateCard();
        // The subtraction stands last in the chain, so a pause or stopped time leaves rest
        // untouched and the wait resumes where it was.
        if (PauseManager.Instance.IsPause || BattleManager.Instance.timeStopManager.TimeStopRunning || (rest -= Clock.Delta) > 0)
            return;
        // With cycle 10 and breakOutTime 2, a try comes after 10 seconds, its strike 2 seconds
        // later and the next try 10 seconds after that. The limit bars only new announcements, so
        // the last one still strikes.
        if (isAnnounced)
        {
            isAnnounced = false;
            rest = Info.cycle;
            Shot();
        }
        else if (triggeredNum < Info.triggerMaxNum)
            TryAnnounce();
    }

    /// <summary>A try that fails costs a whole round, but doesn't count.</summary>
    void TryAnnounce()
    {
        const int Percent = 100;
        // Set ahead of the checks so that a failed roll or a refusal waits a full cycle; success
        // replaces it with breakOutTime.
        rest = Info.cycle;
        if (triggerRandom.Range(0, Percent) > Info.prob || !IsEnableCycle())
            return;
        isAnnounced = true;
        rest = Info.breakOutTime;
        triggeredNum++;
        if (Info.predictMindId != "")
        {
            cardRest = CardSeconds;
            BattleManager.Instance.PushEvent(BattleEventType.PredictMindIn);
        }
        StartPredict();
    }

    void UpdateCard()
    {
        if (cardRest <= 0 || PauseManager.Instance.IsPauseType(PauseType.BattleMenuPause | PauseType.BattleSpecialSkillPause))
            return;
        cardRest -= Clock.Delta;
        // Reached once per card, as the guard above returns from the next frame on.
        if (cardRest <= 0)
            BattleManager.Instance.PushEvent(BattleEventType.PredictMindOut);
    }

    /// <summary>The card outlives its area otherwise.</summary>
    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        if (cardRest > 0)
            BattleManager.Instance?.PushEvent(BattleEventType.PredictMindOut);
    }

    /// <summary>
    /// Asked after the roll has passed, and not again before Shot, which must check for itself what
    /// may have changed.
    /// </summary>
    protected virtual bool IsEnableCycle() => true;
    protected virtual void StartPredict() { }
    protected abstract void Shot();
}

/// <summary>Throws something at the place that it has marked.</summary>
public sealed partial class MapGimmickBulletObject : MapGimmickObject
{
    /// <summary>
    /// From bullet id to the number that AddBulletPool returned, needed for launching and for
    /// removal.
    /// </summary>
    readonly Dictionary<int, int> pools = [];
    /// <summary>
    /// Taken at the announcement and reused by Shot, so the strike goes where the player stood
    /// then, not where he is now.
    /// </summary>
    Vector3 center;

    protected override void OnFirstFrame()
    {
        base.OnFirstFrame();
        foreach (var row in BulletParameter.Of(Info.gimmickId))
            pools[row.bulletId] = BulletManager.Instance.AddBulletPool(row.bulletId, row.poolSize, NotEnoughMode.UseMostOldObject, Handle);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        foreach (int pool in pools.Values)
            BulletManager.Instance?.RemoveBulletPool(pool);
    }

    protected override void StartPredict()
    {
        if (Led is not { } led)
            return;
        center = led.Position;
        var body = center + Pattern.GetBodyPos();
        Launch(Info.bulletId, body, body, attack: 0);
        foreach (var bullet in Info.bulletList)
        {
            // Start and end are equal, so the marker sits where the strike will end. Table entries
            // 150, 0, -200 give an offset of 1.5, 0, -2.
            var end = center + Pattern.GetParametor(bullet.endPositionId);
            Launch(bullet.predictbulletId, end, end, bullet.atk);
        }
    }

    protected override void Shot()
    {
        foreach (var bullet in Info.bulletList)
        {
            var (start, end) = (Pattern.GetParametor(bullet.starPositionId), Pattern.GetParametor(bullet.endPositionId));
            Launch(bullet.bulletId, center + start, center + end, bullet.atk);
        }
    }

    void Launch(int bulletId, Vector3 from, Vector3 to, int attack)
    {
        // An id without a pool, one that BulletParameter has no row for, is skipped silently.
        if (pools.TryGetValue(bulletId, out int pool))
            BulletManager.Instance.LaunchMapGimmickBullet(pool, entryId: 0, from, to, attack);
    }
}

/// <summary>Somebody of the house appears beside the player and uses what he would help others with.</summary>
public sealed partial class MapGimmickAssistStatueObject : MapGimmickObject
{
    /// <summary>
    /// Not an index: with this value Info asks for a place to be drawn.
    /// </summary>
    const int AnyPosition = 99;
    const float StaySeconds = 3.5f;

    CharacterObject? assist;
    float stay;

    protected override void OnFirstFrame()
    {
        base.OnFirstFrame();
        if (Info.assistStatueMasterInfo is not { IsValid: true } statue)
            return;
        // Written first, so that the statue is created from data that already carries the level.
        statue.assistSkillInfo?.skillLevel = Info.assistStatueSkillLevel;
        assist = BattleSceneUtil.CreateAssistStatue(statue, null, CharacterSide.Enemy, attribute: CharacterAttribute.MapGimmick);
    }

    /// <summary>
    /// If no statue was created, each try is refused here and nothing is announced.
    /// </summary>
    protected override bool IsEnableCycle() => assist.Exists() && assist.CanShotMapGimmickAssistSkill;

    protected override void Shot()
    {
        // The player's character is looked up anew, as he may have changed or died since the
        // announcement. A missing status counts as dead, and a skipped strike has still used up
        // one trigger.
        if (!assist.Exists() || Led is not { } led || led.Status?.IsDead() != false)
            return;
        int position = Info.assistStatuePositionId;
        // Without places the upper bound stays 0 instead of -1, and GetParametor then gives no
        // offset.
        if (position == AnyPosition)
            position = Random.Shared.Range(0, Math.Max(0, Pattern.CountPositions() - 1));
        assist.Position = led.Position + Pattern.GetParametor(position);
        assist.Rotation = Space.Look((led.Position - assist.Position) with { Y = 0 });
        assist.ActivateMapGimmickAssist(led.Handle);
        stay = StaySeconds;
    }

    /// <summary>When she has done it, she is gone again.</summary>
    protected override void OnFrame()
    {
        base.OnFrame();
        // The base call may have started the stay in this very frame. A pause holds the count;
        // stopped time isn't asked about here, unlike for rest.
        if (stay <= 0 || PauseManager.Instance.IsPause || (stay -= Clock.Delta) > 0 || !assist.Exists())
            return;
        assist.Object.Active = false;
        assist.PairCharacter?.Object.Active = false;
    }

    public override void OnMessageRecieve(ObjectMessage.Type messageType, ObjectMessage.Data data)
    {
        if (messageType != ObjectMessage.Type.BattleBackToSaveTime || !assist.Exists()
            || data.As<Action<CharacterObject>>() is not { } change)
            return;
        // The action comes from the manager's OnBattleTimeBackAllObject; the pair is a character
        // of its own and needs it separately.
        change(assist);
        if (assist.PairCharacter is { } pair)
            change(pair);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        if (assist.Exists())
            StatueObjectManager.Instance?.DisposeStatueInstance(assist.Handle);
    }
}
