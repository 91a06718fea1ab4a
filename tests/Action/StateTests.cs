/*
 * Runs single states written in the words of an action set and checks what each changes in the
 * world. The constructor builds one scene with a fighter, his pair, the one he called and an
 * enemy, and brings them to a known rest. Words_do_what_they_say then calls Look before the state,
 * during it and after leaving it, and compares the three lists entry by entry. The expected text
 * thus names only what changed, and the scene's positions, HP and gauges are what its numbers come
 * from. The tests at the end use the same scene for clip speed, turning time back, skill costs and
 * voice cues.
 */
using System.Numerics;
using GwSystem.GwMotora;

namespace Qov.Tests.Battle;

/// <summary>What the words of an action set do.</summary>
public sealed class StateTests : EngineTest
{
    /// <summary>Remembers what is asked of it.</summary>
    sealed class Eye : ICameraManager
    {
        /// <summary>
        /// Grows with each call, and each piece brings its own leading space, so that Look can put
        /// it straight behind "camera".
        /// </summary>
        public string Seen { get; private set; } = "";

        /// <summary>
        /// Far to the left of the fighter at the origin, which is why DoLookAtCamera turns him to
        /// yaw 270.
        /// </summary>
        public Vector3 GetPosition() => new(-10, 4, 0);
        public void SetBattleCameraPosDefault(SceneObject? who) => Seen += $" behind {who?.Name ?? "nobody"}";
        /// <summary>
        /// Whatever is not the normal type is told as "plays".
        /// </summary>
        public void SetCameraType(CAMERA_TYPE type) => Seen += type == CAMERA_TYPE.CAMERA_TYPE_NORMAL ? " follows" : " plays";

        public void SetScriptCameraInfo(int cameraId, ObjectHandle tgt0, ObjectHandle tgt1, ObjectHandle tgt2, ObjectHandle tgt3,
            bool rotateInverse, bool holdFinalPose) => Seen += $" {cameraId} {Name(tgt0)} {Name(tgt1)}";

        /// <summary>
        /// A handle that leads to no character becomes "-", as for the second target when the
        /// fighter himself asks for a camera.
        /// </summary>
        static string Name(ObjectHandle handle) => GameObjectManager.Instance.GetObject<CharacterObject>(handle)?.Object.Name ?? "-";
    }

    const float Frame = 1f / 60;

    /// <summary>
    /// The names that SetOf can give back for an action's hash; an action that is not in this list
    /// is told without a name.
    /// </summary>
    static readonly string[] sets = ["IDLE", "STEP", "SKILL_01", "SKILL_02", "AUTO_POSITIONING", "SKILL_CHARACTER_DISAPPEAR"];

    readonly Eye eye = new();
    /// <summary>
    /// Filled by the battle event handler. It belongs to this instance, so each row begins with an
    /// empty list.
    /// </summary>
    readonly List<string> told = [];
    readonly CharacterObject fighter, pair, called, enemy;
    /// <summary>
    /// The order is fixed, since it also orders the entries that Look makes of it.
    /// </summary>
    readonly CharacterObject[] all;

    public StateTests()
    {
        ActionWorld.Create();
        ActionWorld.UseTables();
        ActionText.Use();
        var store = StatueActionResourceManager.Instance;
        // The two sets that rows change to get a state that only waits, so the change itself is
        // all there is to see.
        store.RegistCommonActionSetData(new ActionSetSet([Empty("SKILL_CHARACTER_DISAPPEAR")]), BattleType.Battle);
        store.RegistStatueActionSetData("test", "4110_0_morpel", new ActionSetSet([Empty("SKILL_02")]));
        // The row with animationName POSE expects this full name: the statue's id comes before it
        // and _2A behind it.
        store.RegistStatueAnimationClip("test", "4110_0_morpel", new AnimationClipSet([new Clip("4110_0_morpel_POSE_2A", 1, false, [])]));
        CollisionManager.CreateInstance();
        CollisionManager.Instance.Init();
        // Takes the place of the camera manager for the whole process until Dispose takes it out
        // again.
        CameraManagerProxy.CurrentManager = eye;
        // Stands behind the fighter, its near face at z = -1.5. Walking into it backwards he stops
        // at -1.2, short of it by his radius of 0.3. It also bars his back for
        // DoTurnCharacterBackToOpenArea, and a turn of 45 degrees clears it.
        var wall = new SceneObject("wall") { Position = new(0, 0, -2), Layer = (int)CollisionLayer.MapWall };
        wall.Add<BoxShape>().Size = new(1, 4, 1);
        // The fighter stands at the origin and looks along +z. The pair at (2, 1) looks along +x,
        // so an offset of 1 ahead of him gives (3, 1). The enemy at z = 4 looks back, so 1 ahead
        // of him gives z = 3.
        all = [Fighter("fighter"), Fighter("pair"), Fighter("called"), Fighter("enemy", CharacterSide.Enemy)];
        (fighter, pair, called, enemy) = (all[0], all[1], all[2], all[3]);
        (pair.Position, called.Position, enemy.Position) = (new(2, 0, 1), new(-3, 0, 0), new(0, 0, 4));
        (pair.Rotation, enemy.Rotation) = (Space.Rotation(new(0, 90, 0)), Space.Rotation(new(0, 180, 0)));
        // FsmEventBattleMode answers yes in this mode when the state names none, and stays silent
        // when it names PvP.
        BattleManager.Instance.battleMode = BattleManager.BattleMode.Vorlan;
        // Keeps one kind of event only; the others raised while a state runs would get into the
        // expected text.
        BattleManager.Instance.RegistBattleEvent((type, _, number, _) =>
        {
            if (type == BattleManager.BattleEventType.PlayerChangeRequest)
                told.Add($"{type} {number}");
        });

        // The same id under which the action set and the clip were registered above, so that the
        // fighter finds them.
        fighter.SetCharacterId("4110_0_morpel");
        fighter.SetFromServerData(new(new StatueInfo { statueId = "4110_27", hp = 1000 }, CharacterSide.Player));
        var status = (CharacterStatus)fighter.Status!;
        // One skill for each of four slots, so a row can tell which slot a state makes rest.
        for (int i = 0; i < 4; i++)
            status.SetSkill(GameConst.GetSkillTypeFromSkillArray(i), new SkillInfo { skillId = $"SKILL_4110_0{i}", skillLevel = 1 });
        // Below the full 1000, so that DoRecoverHealth has something to fill; it brings him to
        // 640.
        status.SetHp(500);
        fighter.FightWith(pair);
        // The enemy is left without this permission: his camera row shows nothing until the state
        // says permitNonControllerCharacter.
        fighter.CameraChangePermission = pair.CameraChangePermission = true;
        // Ties the called one to the fighter as his slave, under the type Dummy_22 and the slot
        // Skill1. Rows that ask for Taxi must therefore find nobody.
        called.SetupSkillCharacter(fighter.Handle, SkillCharacterType.Dummy_22, SkillSlotType.Skill1, 0,
            SkillCharacterOption.SlaveToParent | SkillCharacterOption.CameraChangePermission);
        // The line above tells the called one who his caller is; this gives the fighter the way
        // back, by which messages and orders reach his children.
        fighter.SkillCharacterHandles.Add(called.Handle);
        Game.Step();
        foreach (var who in all)
        {
            // The fighter rests in a skill, so that paying its cost and having the pair do the
            // same action have a skill to refer to.
            string set = who == fighter ? "SKILL_01" : "IDLE";
            who.ActionController!.ChangeActionSetDirect(HashString.Create(set), 0, ActionSetPriority.ActionFlow);
            // Takes away the states of the set just begun but leaves it as the current action, so
            // that later only the row's own states run.
            who.ActionController.machine.Install(null);
            // Requests left from the start or from the change would otherwise be carried out in
            // the row's first frames and be taken for its effect.
            who.ActionController.ClearActionSetRequests();
            who.ActionController.AICharacterActionStatus = AICharacterActionStatus.None;
            // The enemy aims at the fighter and the others at the enemy, so a word that works on
            // the target has the same one in each row.
            who.ForceChangeTargetObject(who == enemy ? fighter : enemy);
        }
        status.Step(60); // all its skills are ready
        // Plus x is to the right, hence yaw 90 for DoFaceToStepDirection.
        fighter.ActionController!.StepDirection = Vector2.UnitX;
        fighter.FamiliarGauge!.Add(24);
        // Exactly one blow each for the fighter and the called one: rows that ask for a count of 1
        // go on to Yes, the one that asks for 2 does not. They come after the loop, so they fall
        // within SKILL_01 for the row that counts by action set.
        Strike(fighter);
        Strike(called);
        Counter();
    }

    /// <summary>
    /// xUnit calls this after each row. What is cleared here is shared by the whole process and
    /// would reach into the next test, so it goes before the base class ends the engine.
    /// </summary>
    public override void Dispose()
    {
        CameraManagerProxy.CurrentManager = null;
        AttackCollisionManager.Instance.Clear();
        base.Dispose();
    }

    /// <summary>
    /// Makes a fighter with body, pad and controller. The name matters, as the expected texts call
    /// him by it.
    /// </summary>
    static CharacterObject Fighter(string name, CharacterSide side = CharacterSide.Player)
    {
        var made = ActionWorld.Fighter(side);
        var item = made.Object;
        item.Name = name;
        item.Add<GamePlayPad>();
        // Goes into the expected places: running at the enemy at z = 4, the fighter stops at 4 -
        // 0.3 - 0.3 = 3.4.
        item.Add<CapsuleShape>().Radius = 0.3f;
        item.Add<Body>();
        var (animator, machine) = (item.Add<AnimatorController>(), item.Add<StateMachine>());
        var controller = item.Add<QovCharacterActionController>();
        (controller.machine, controller.animatorController) = (machine, animator);
        return made;
    }

    /// <summary>
    /// A set found under the common prefix and the given name, with one state that loops and does
    /// nothing.
    /// </summary>
    static MachineTemplate Empty(string set) => ActionText.Machine("""<State name="Wait" entry="0 1" loop="yes"/>""", $"common_act_{set}");

    /// <summary>
    /// Sends the message that a hit would bring, without any contact, so the blow is counted for
    /// the striker while the enemy's HP stay as they are.
    /// </summary>
    void Strike(CharacterObject who)
    {
        var blow = Blow(who);
        ObjectMessage.SendMessage(ObjectMessage.Type.AttackDealt, who.Object, new AttackDealtMessageData(enemy, blow));
    }

    /// <summary>A blow from the left.</summary>
    void Counter()
    {
        (var place, enemy.Position) = (enemy.Position, new(-3, 0, 0));
        // The right side above is evaluated first, so "place" holds where the enemy stood before
        // he was moved to the left.
        var receiver = fighter.Get<AttackReceiver>()!;
        // This kind answers a blow from any side, which is needed here because the fighter looks
        // along +z and the blow comes from -x.
        receiver.ReceiveStatus = AttackReceiver.Status.CounterType2;
        receiver.OnAttackCollide(Blow(enemy));
        // Put back before any row looks, or "blows" would begin as CounterType2. The place of the
        // blow is remembered: the row that faces it expects yaw 270, though the enemy is back in
        // front.
        receiver.ReceiveStatus = AttackReceiver.Status.Default;
        enemy.Position = place;
    }

    /// <summary>
    /// Carries no damage, only an owner and a small reaction; that is enough to be dealt and to be
    /// answered.
    /// </summary>
    static AttackCollision Blow(CharacterObject by)
    {
        var blow = new SceneObject("blow").Add<AttackCollision>();
        blow.Setup(by.Handle, new() { reactionType = AttackReactionType.DamageSmall, ownerSide = by.Side });
        return blow;
    }

    /// <summary>In brackets stands what ends with the state.</summary>
    [Theory]
    [InlineData("<SetCanCharacterChange/>", "(may change), (may call)")]
    [InlineData("<SetCanSupportChange/>", "(may call)")]
    [InlineData("<SetCanUpdateTargetObject/>", "(aims)")]
    [InlineData("<SetIgnoreActionTarget/>", "(ignored)")]
    [InlineData("<SetCancelStepDisable/>", "no step")]
    [InlineData("<SetCharacterActionInfoForAI aiActionStatus='Status04'/>", "mind Status04")]
    [InlineData("<SetCharacterAttackReceiveStatus status='Armor'/>", "(blows Armor)")]
    [InlineData("<SetForceDownValue value='7'/>", "down 7")]

    [InlineData("<DoPositionWarp offsetLength='2'/>", "at 0 2")]
    [InlineData("<DoPositionWarp warpTarget='Target' offsetLength='-1.5'/>", "at 0 2.5")]
    [InlineData("<DoPositionWarp warpTarget='Target' offsetDirection='TargetForward' offsetLength='1'/>", "at 0 3")]
    [InlineData("<DoPositionWarp warpTarget='Target' offsetDirection='DtInitial' offsetLength='1'/>", "at 0 4")]
    [InlineData("<SetupRandomTargetWarp targetCount='1' range='9'/> <DoPositionWarp warpTarget='RandomWarp' offsetLength='1'/>", "at 0 5")]
    [InlineData("<DoAdjustPairCharacterPose position='yes' positionOffset='0 0 1'/>", "at 3 1")]
    [InlineData("<DoAdjustPairCharacterPose rotation='yes' rotationOffset='30'/>", "yaw 120")]
    [InlineData("<DoRotateCharacter yawRotation='90'/>", "yaw 90")]
    [InlineData("<DoRotateCharacter yawRotation='90'/> <DoFaceToTargetCharacter/>", "")]
    [InlineData("<DoFaceToStepDirection/>", "yaw 90")]
    [InlineData("<DoFaceToCounteredAttackPosition/>", "yaw 270")]
    [InlineData("<DoLookAtCamera/>", "yaw 270")]
    [InlineData("<DoTurnCharacterBackToOpenArea maxDistance='3' raycastAngle='45'/>", "yaw 45")]
    [InlineData("<DoExtendCharaterCollision positionOffset='0 1 0' scale='2 2 3'/>", "(box <0, 1, 0> <2, 2, 3>)")]
    [InlineData("<DoDisableCharacterCollisionDetect beginOffsetTime='0.1' durationTime='0.1'/>", "", 0.05f)]
    [InlineData("<DoDisableCharacterCollisionDetect beginOffsetTime='0.1' durationTime='0.1'/>", "(layer PlayerThrough)", 0.15f)]
    [InlineData("<DoDisableCharacterCollisionDetect beginOffsetTime='0.1' durationTime='0.1'/>", "", 0.25f)]

    [InlineData("<ProcessMoveAhead moveSpeed='2' moveEndSec='0.5'/>", "at 0 1", 1f)]
    [InlineData("<ProcessMoveAhead moveSpeed='2' moveEndSec='-1' beginOffsetTime='0.8'/>", "at 0 0.4", 1f)]
    [InlineData("<ProcessMoveAhead moveSpeed='9' moveEndSec='-1'/>", "at 0 3.4", 1f)]
    [InlineData("<ProcessMove moveSpeed='2' moveEndSec='0.5' yawRotation='90'/>", "at 1 0", 1f)]
    [InlineData("<ProcessMoveAhead moveSpeed='9' moveEndSec='-1'/>", "at 2.8 1", 1f, "pair")]
    [InlineData("<ProcessMoveAheadMoveLimitWexelRange moveSpeed='9' moveEndSec='-1'/>", "at 11.1 1", 1f, "pair")]
    [InlineData("<ProcessAutoPositioningMove/>", "at 0 1.1", 0.6f)]
    [InlineData("<ProcessRunActionCharacterControl overwriteMoveSpeed='yes' newMoveSpeed='1'/>", "at 0 1", 1f)]

    [InlineData("<DoActionStatuePose animationName='POSE'/>", "clip 4110_0_morpel_POSE_2A 1")]
    [InlineData("<DoSetCharacterVisibility visibility='INVISIBLE'/>", "hidden")]
    [InlineData("<DoChangeActionStage actionStage='2'/> <DoChangeChargeLevel chargeLevel='2' max='yes'/>", "stage 2, charge (2, True)")]
    [InlineData("<DoChangeSpSkillVariation spSkillVariation='1'/>", "scene 1")]
    [InlineData("<DoRecoverHealth/>", "hp 640")]
    [InlineData("<DoSetAbnormalStatus buffId='BUFF_GUARD'/>", "buffs BUFF_RESONANCE BUFF_GUARD")]
    [InlineData("<DoPaySkillCost/>", "rests Skill1")]
    [InlineData("<DoPaySkillCostDirectSlot skillSlot='Skill2'/>", "rests Skill2")]
    [InlineData("<DoNextSkillBrunchId maxBrunchId='3'/>", "branch 1")]
    [InlineData("<DoNextSkillBrunchId maxBrunchId='1'/>", "")]
    [InlineData("<DoPlayerCharacterChange/>", "told PlayerChangeRequest 3")]

    [InlineData("<DoSetTimeStop stopTime='0.1'/>", "frozen", 0.05f)]
    [InlineData("<DoSetTimeStop stopTime='0.1'/>", "", 0.15f)]
    [InlineData("<DoSetTimeStop stopTime='5'/> <DoSetTimeStop status='End'/>", "")]
    [InlineData("<DoSetTimeStop stopTime='0.1' configBySkillLevel='yes'/> <FsmEventStateSec stateSec='3' go='Do'/>", "frozen", 2.1f)]
    [InlineData("<DoSetTimeStop stopTime='0.1' configBySkillLevel='yes'/> <FsmEventStateSec stateSec='3' go='Do'/>", "", 5.4f)]

    [InlineData("<DoChangeActionSet actionSetId='SKILL_02' actionSetEntryId='1'/>", "rests Skill2, fighter SKILL_02 1")]
    [InlineData("<DoChangeActionSet actionSetId='SKILL_02' autoPositioning='yes'/>",
        "at 0 1.6, clip 4110_0_morpel_RUN 1.3, rests Skill2, fighter SKILL_02 0", 0.6f)]
    [InlineData("<DoChangeActionSetPayNoSkillCost actionSetId='SKILL_02'/>", "fighter SKILL_02 0")]
    [InlineData("<DoRequestPairChracterAttackActionSet/>", "pair SKILL_01 0")]
    [InlineData("<DoRequestPairChracterAttackActionSet requestType='SameAction' actionSetEntryId='1'/>", "pair SKILL_01 1")]
    [InlineData("<DoRequestPairChracterAttackActionSet requestType='ActionSetId' actionSetId='STEP'/>", "pair STEP 0")]
    [InlineData("<DoChangeSlaveCharacterActionSet actionSetId='STEP'/>", "called STEP 0")]
    [InlineData("<DoChangeSlaveCharacterActionSet actionSetId='STEP' autoPositioning='yes'/>", "called AUTO_POSITIONING 0")]
    [InlineData("<DoSendSkillCharacterMessage message='AttackReady' sendTarget='Child'/>", "heard by called")]
    [InlineData("<DoSendSkillCharacterMessage message='AttackReady' sendTarget='Child' skillCharacterType='Taxi'/>", "")]
    [InlineData("<DoSendSkillCharacterMessage message='AttackReady'/>", "heard by fighter", 0.05f, "called")]
    [InlineData("<DoSetSkillCharacterAutoDisappear disappearTimeLeft='0.2'/>", "", 0.15f, "called")]
    [InlineData("<DoSetSkillCharacterAutoDisappear disappearTimeLeft='0.2'/>", "called SKILL_CHARACTER_DISAPPEAR 0", 0.3f, "called")]

    [InlineData("<DoChangeCamera cameraType='Script' scriptCameraId='201'/>", "camera 201 fighter - plays")]
    [InlineData("<DoChangeCamera setBattleCameraDefaultPose='yes'/>", "camera follows behind nobody")]
    [InlineData("<DoChangeCameraDelay cameraType='Script' scriptCameraId='201' delaySec='0.5'/>", "", 0.4f)]
    [InlineData("<DoChangeCameraDelay cameraType='Script' scriptCameraId='201' delaySec='0.5'/>", "camera 201 fighter - plays", 0.6f)]
    [InlineData("<DoChangeCamera cameraType='Script' scriptCameraId='201' targetMainCharacter='yes'/>",
        "camera 201 fighter - plays", 0.05f, "pair")]
    [InlineData("<DoChangeCamera cameraType='Script' scriptCameraId='201'/>", "camera 201 called fighter plays", 0.05f, "called")]
    [InlineData("<DoChangeCamera cameraType='Script' scriptCameraId='201'/>", "", 0.05f, "enemy")]
    [InlineData("<DoChangeCamera cameraType='Script' scriptCameraId='201' permitNonControllerCharacter='yes'/>",
        "camera 201 enemy - plays", 0.05f, "enemy")]

    [InlineData("<DoRotateCharacter yawRotation='180'/> <ProcessMoveAhead/> <FsmEventIsMapWallHit go='Yes'/>",
        "at 0 -1.2, yaw 180, (yes)", 0.5f)]
    [InlineData("<FsmEventSkillBrunchId eventNameBrunchId='Yes Left'/>", "(yes)")]
    [InlineData("<FsmEventSlaveCharacterExist goYes='Yes'/>", "(yes)")]
    [InlineData("<FsmEventBattleMode go='Yes'/>", "(yes)")]
    [InlineData("<FsmEventBattleMode battleMode='PvP' go='Yes'/>", "")]
    [InlineData("<FsmEventMapTime goDay='Yes'/>", "(yes)")]
    [InlineData("<FsmEventIsHighMode go='Yes'/>", "(yes)")]
    [InlineData("<FsmEventIsHighModeBegun go='Yes'/>", "(yes)")]
    [InlineData("<FsmEventCounterSucceed go='Yes'/>", "(yes)")]
    [InlineData("<FsmEventAttackDealtCount count='1' go='Yes'/>", "(yes)")]
    [InlineData("<FsmEventAttackDealtCount count='2' go='Yes'/>", "")]
    [InlineData("<FsmEventAttackDealtCountWithType count='1' targetCharacterOnly='yes' counterType='ActionSet' go='Yes'/>", "(yes)")]
    [InlineData("<FsmEventAttackDealtCountSkillCreateCharacter count='1' characterType='Dummy_22' go='Yes'/>", "(yes)")]
    [InlineData("<FsmEventAttackDealtCountSkillCreateCharacter count='1' characterType='Taxi' go='Yes'/>", "")]
    public void Words_do_what_they_say(string state, string expected, float seconds = 0.05f, string who = "fighter")
    {
        // A name that isn't listed here falls to the fighter without a word, so a misspelt one
        // would test him.
        var actor = who switch { "pair" => pair, "called" => called, "enemy" => enemy, _ => fighter };
        var machine = actor.ActionController!.machine;
        // Taken before the state is installed, as what a state does on entering may be done at
        // once.
        string[] before = Look(actor);
        // Do is the state under test. Yes is there for words that go on to it, and Left is entered
        // by "Leave" from either, which ends the state and what lasts only as long as it does.
        machine.Install(ActionText.Machine(
            $"""<State name="Do" loop="yes">{state}</State> <State name="Yes" loop="yes"/> <State name="Left" on="Leave" loop="yes"/>"""));
        Step(seconds);
        string[] during = Look(actor);
        machine.SendEvent("Leave");
        // Enough for one frame, since Step makes a frame whenever less than the asked time has
        // passed.
        Step(0.01f);
        string[] after = Look(actor);
        List<string> seen = [];
        // An entry counts only if it differs while the state runs, and gets brackets if it is back
        // to its old value after leaving. Thus "down 7" stays, "(may call)" ends, and a turn
        // undone within the same state gives nothing.
        for (int i = 0; i < before.Length; i++)
            if (during[i] != before[i])
                seen.Add(after[i] == before[i] ? $"({during[i]})" : during[i]);
        Assert.Equal(expected, string.Join(", ", seen));
    }

    /// <summary>
    /// Steps the game in frames of 1/60 s until the time is reached or just passed.
    /// </summary>
    static void Step(float seconds)
    {
        for (float time = 0; time < seconds; time += Frame)
        {
            Game.Step();
            // Run by hand after each step so that a stop of 0.1 s can run out: the enemy is frozen
            // at 0.05 s and free at 0.15 s.
            BattleManager.Instance.timeStopManager.Update();
        }
    }

    /// <summary>
    /// Tells the scene in short texts, seen from one character. Each call must give as many entries
    /// in the same order, because the test compares them by index; what is absent is therefore an
    /// empty text and not a missing one.
    /// </summary>
    string[] Look(CharacterObject who)
    {
        var (status, controller, receiver) = ((CharacterStatus)who.Status!, who.ActionController!, who.Get<AttackReceiver>()!);
        // The first child box that is switched on. Without one the entry is only the word "box"
        // with blanks, so it appears as soon as a state adds one.
        var box = who.Object.Children.Select(static child => child.Get<BoxShape>()).FirstOrDefault(static box => box is { Enabled: true });
        // The current value grows up to the maximum: a slot rests while it is below and is ready
        // when they are equal.
        var resting = Enum.GetValues<SkillSlotType>()
            .Where(slot => status.GetSkillCoolTimeCurrent(slot) < status.GetSkillCoolTimeMax(slot));
        // Angles are brought into 0 to 359, so a turn to -90 reads as 270. Frozen is asked of the
        // enemy, whoever acts.
        return
        [
            $"at {Round(who.Position.X)} {Round(who.Position.Z)}",
            $"yaw {(who.Object.LocalAngles.Y + 360) % 360:0}",
            who.Visible ? "" : "hidden",
            $"layer {(CollisionLayer)who.Object.Layer}",
            $"box {box?.Center} {box?.Size}",
            $"blows {receiver.ReceiveStatus}",
            $"down {receiver.ForceDownValue}",
            status.CanPlayerCharacterChange() ? "may change" : "",
            status.CanUseUsableTeamUnit() ? "may call" : "",
            status.CanUpdateTargetObject() ? "aims" : "",
            status.IsIgnoreTarget() ? "ignored" : "",
            controller.CancelStepDisable ? "no step" : "",
            $"mind {controller.AICharacterActionStatus}",
            $"stage {who.ActionStage}",
            $"charge {who.ChargeLevel}",
            $"scene {who.SpSkillVariation}",
            $"hp {status.GetHp()}",
            $"buffs {string.Join(' ', who.Affect.Buffs.Select(static buff => buff.Row.id))}",
            $"clip {controller.animatorController.Current?.clipName} {controller.animatorController.Speed}",
            $"rests {string.Join(' ', resting)}",
            $"branch {status.GetCurrentSkillBrunchId(SkillSlotType.Skill1)}",
            enemy.Status!.IsTimeStop() ? "frozen" : "",
            .. all.Select(SetOf),
            $"heard by {string.Join(' ', all.Where(HasHeard).Select(static other => other.Object.Name))}",
            who.ActionController!.machine.ActiveState == "Yes" ? "yes" : "",
            $"told {string.Join("; ", told)}",
            $"camera{eye.Seen}",
        ];
    }

    /// <summary>
    /// Asked of all four, so a message that reached the wrong one would show as well.
    /// </summary>
    static bool HasHeard(CharacterObject who) => who.ActionController!.IsSkillCharacterMessage(SkillCharacterMessage.AttackReady);

    /// <summary>
    /// Tenths of a metre hide the small differences that a frame more or less and the physics make.
    /// </summary>
    static float Round(float metres) => MathF.Round(metres, 1) + 0f; // no -0

    /// <summary>
    /// An id is only a hash, so the known names are hashed and compared. Find gives null when none
    /// fits, which is written as nothing.
    /// </summary>
    static string SetOf(CharacterObject who) =>
        $"{who.Object.Name} {Array.Find(sets, name => HashString.Create(name) == who.ActionController!.CurrentActionId)} "
        + who.ActionController!.CurrentActionEntryId;

    /// <summary>So much faster are steps and skills with what works on one; at rest nothing is.</summary>
    [Theory]
    [InlineData("IDLE", 1, 1)]
    [InlineData("STEP", 1, 1.2f)]
    [InlineData("SKILL_02", 1, 1.3f)]
    [InlineData("SKILL_02", 0.001f, 0.001f)]
    public void What_works_on_one_makes_clips_faster(string set, float speed, float expected)
    {
        // The values are thousandths on top of 1: 200 makes steps 1.2 times as fast and 300 makes
        // skills 1.3 times. The row with 0.001 must stay as slow as it was asked; 0.0013 would lie
        // outside the tolerance.
        var config = fighter.Affect.CharacterStatusConfig;
        config[CharacterStatusConfigType.StepActionSpeed].permillage = 200;
        config[CharacterStatusConfigType.SkillActionSpeed].permillage = 300;
        var controller = fighter.ActionController!;
        // Comes before the state is installed, because the kind of the current action decides
        // which of the two values counts.
        controller.ChangeActionSetDirect(HashString.Create(set), 0, ActionSetPriority.ActionFlow);
        // Begins its state at once, so the speed can be read without a step.
        controller.machine.Install(new("fast", new MachineState("Run", new DoAction { animationName = "RUN", playSpeed = speed })));
        Assert.Equal(expected, controller.animatorController.Speed, 0.0001f);
    }

    /// <summary>In the middle of whatever the figure beside him does.</summary>
    [Fact]
    public void When_time_is_turned_back_both_of_a_pair_stand_still()
    {
        // The fighter is in SKILL_01 from the constructor and the pair is brought there too; only
        // the fighter is told of the turning back, and both must end in IDLE.
        pair.ActionController!.ChangeActionSetDirect(HashString.Create("SKILL_01"), 0, ActionSetPriority.ActionFlow);
        fighter.OnBattleTimeBack(BattleBackToSaveTimeType.Common, []);
        Assert.Equal("fighter IDLE 0, pair IDLE 0", $"{SetOf(fighter)}, {SetOf(pair)}");
    }

    /// <summary>Begun for nothing, a skill costs only him who is hit in it.</summary>
    [Theory]
    [InlineData(ActionSetOption.None, true)]
    [InlineData(ActionSetOption.Damage, false)]
    public void Who_is_broken_off_pays(ActionSetOption next, bool isReady)
    {
        var controller = fighter.ActionController!;
        // With SkipTillDamage the skill begins without being paid. The request is only taken up by
        // the step below.
        controller.RequestChangeActionSet(new(HashString.Create("SKILL_02")) { skillCostPayType = SkillCostPayType.SkipTillDamage });
        Game.Step();
        // The priority is the same in both rows, so only the option decides: with Damage the cost
        // falls due and Skill2 rests, with None it stays ready.
        controller.ChangeActionSetDirect(HashString.Create("IDLE"), 0, ActionSetPriority.Damage, next);
        Assert.Equal(isReady, fighter.Status!.CanUseSkill(SkillSlotType.Skill2));
    }

    /// <summary>
    /// From statue 23 to 28 the cue grows from 5210 to 5260, ten for each, and for statue 23 Gasha
    /// lies 5 below Formation. A rarity without words gives 0.
    /// </summary>
    [Theory]
    [InlineData(DoPlaySoundAutoSetCueId.VoiceSituationScene.Mypage, 1, 5, 5001)]
    [InlineData(DoPlaySoundAutoSetCueId.VoiceSituationScene.Formation, 23, 5, 5210)]
    [InlineData(DoPlaySoundAutoSetCueId.VoiceSituationScene.Formation, 28, 5, 5260)]
    [InlineData(DoPlaySoundAutoSetCueId.VoiceSituationScene.Gasha, 23, 5, 5205)]
    [InlineData(DoPlaySoundAutoSetCueId.VoiceSituationScene.Gasha, 23, 7, 0)] // nobody has words for such a one
    public void Each_kind_of_statue_has_its_words(DoPlaySoundAutoSetCueId.VoiceSituationScene scene, int statue, int rarity, int cue) =>
        Assert.Equal(cue, DoPlaySoundAutoSetCueId.CueOf(scene, statue, rarity));
}
