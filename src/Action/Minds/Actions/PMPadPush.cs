/*
 * Turns one authored PADTYPE into input for a character. Do picks the road: Push writes into the
 * character's own GamePlayPad, Press sends battle events for the one the player leads. Both handle
 * the buttons in their switch and leave the directions to the default branch, where Way works out
 * a vector on the ground, or null when there is nothing to go to. Unless everyFrame is set, the
 * action finishes after its first frame.
 */
using System.Numerics;
using static Qov.BattleManager;

namespace Qov.AI;

/// <summary>
/// The one way in which a mind acts: it pushes the pad. For the character that the player leads it presses the buttons on the screen
/// instead.
/// </summary>
public sealed partial class PMPadPush() : MindAction(Work.Frames)
{
    /// <summary>
    /// A value without a case of its own in Push and Press is taken for a direction, and Way then
    /// sends it straight ahead. A new button therefore needs a case in both.
    /// </summary>
    public enum PADTYPE
    {
        PAD_CLEAR,

        /// <summary>The way it looks, and against it.</summary>
        PAD_U, PAD_D,

        /// <summary>Seen along the way to its target.</summary>
        PAD_L, PAD_R, PAD_F, PAD_B,

        /// <summary>
        /// PAD_SUPPORT and PAD_CHANGE work only for the character the player leads; on an own pad
        /// they do nothing.
        /// </summary>
        PAD_ATK, PAD_SKILL1, PAD_SKILL2, PAD_SKILL3, PAD_SP1, PAD_SP2, PAD_SP3, PAD_KIVAKI, PAD_SUPPORT, PAD_CHANGE,

        /// <summary>Slanting to its target, and slanting away from it.</summary>
        PAD_FL, PAD_FR, PAD_BL, PAD_BR,

        PAD_ASSISTSKILL,
    }

    const float StepPower = 2000;

    [Authored] public PADTYPE PadType = PADTYPE.PAD_CLEAR;

    /// <summary>As long as the state lasts, not for one frame only.</summary>
    [Authored] public bool everyFrame;

    /// <summary>Steps that way instead of running.</summary>
    [Authored] public bool stepMove;

    /// <summary>The member who is to take its place.</summary>
    [Authored] public Var<int> changeindex = 0;

    /// <summary>Whoever isn't led by the player has a pad of his own.</summary>
    bool HasOwnPad => !Character.IsCharacterSide(CharacterSide.Player) || Character.IsCharacterAttribute(CharacterAttribute.SkillCharacter)
        || BattleManager.Instance.vsMode;

    protected override void Do()
    {
        if (!HasOwnPad)
            Press();
        else if (Character.Pad is { } pad)
            Push(pad);
        // Finishes even if the pad was missing or no way was found, so the state doesn't wait for
        // a target.
        if (!everyFrame)
            Finish();
    }

    void Push(GamePlayPad pad)
    {
        switch (PadType)
        {
            // Lets go of the stick and the attack button; the skill buttons are left as they are.
            case PADTYPE.PAD_CLEAR:
                pad.StickStrength = 0;
                pad.StickTouchDown = false;
                pad.HoldAttack = false; break;
            case PADTYPE.PAD_ATK: pad.StickTouchDown = pad.HoldAttack = true; break;
            case PADTYPE.PAD_SKILL1: pad.PushSkill1 = pad.HoldSkill1 = true; break;
            case PADTYPE.PAD_SKILL2: pad.PushSkill2 = pad.HoldSkill2 = true; break;
            case PADTYPE.PAD_SKILL3: pad.PushSkill3 = pad.HoldSkill3 = true; break;
            case PADTYPE.PAD_SP1: pad.PushSp1 = pad.HoldSp1 = true; break;
            case PADTYPE.PAD_SP2: pad.PushSp2 = pad.HoldSp2 = true; break;
            case PADTYPE.PAD_SP3: pad.PushSp3 = pad.HoldSp3 = true; break;
            case PADTYPE.PAD_KIVAKI: pad.PushKivakiMode = true; break;
            case PADTYPE.PAD_ASSISTSKILL:
                if (Character.MyTeam is { } team && team.CanUseUsableTeamUnit(TeamUnitInfo.MemberType.Assist))
                    team.ChangeUsableTeamUnit(TeamUnitInfo.MemberType.Assist);
                break;
            case PADTYPE.PAD_SUPPORT or PADTYPE.PAD_CHANGE: break;
            default:
                // With no way the stick keeps its last values.
                if (Way(isLed: false) is not { } way)
                    break;
                // PAD_U, PAD_D and the way to a spawn zone, where there is no target, use the
                // stick even if stepMove is set. A flick has the way's length times StepPower: (0,
                // 1) becomes (0, 2000).
                if (stepMove && Mind.Target is not null && PadType is not (PADTYPE.PAD_U or PADTYPE.PAD_D))
                    pad.StickFlickVelocity = way * StepPower;
                else
                {
                    pad.StickDir = way;
                    pad.StickStrength = 1;
                    pad.StickTouchDown = true;
                }
                break;
        }
    }

    void Press()
    {
        var battle = BattleManager.Instance;
        switch (PadType)
        {
            case PADTYPE.PAD_CLEAR: break;
            case PADTYPE.PAD_ATK:
                battle.PushEvent(BattleEventType.AttackTrigger);
                battle.PushEvent(BattleEventType.AttackHold);
                break;
            case PADTYPE.PAD_SKILL1: battle.PushEvent(BattleEventType.Skill1Trigger); break;
            case PADTYPE.PAD_SKILL2: battle.PushEvent(BattleEventType.Skill2Trigger); break;
            case PADTYPE.PAD_SKILL3: battle.PushEvent(BattleEventType.MindSkillTrigger); break;
            case PADTYPE.PAD_SP1: battle.PushEvent(BattleEventType.SPSkill1Trigger); break;
            case PADTYPE.PAD_SP2: battle.PushEvent(BattleEventType.SPSkill2Trigger); break;
            case PADTYPE.PAD_SP3: battle.PushEvent(BattleEventType.MindSPSkillTrigger); break;
            case PADTYPE.PAD_KIVAKI: battle.PushEvent(BattleEventType.KivakiTrigger); break;
            case PADTYPE.PAD_SUPPORT: battle.PushEvent(BattleEventType.SupportSkillTrigger); break;
            case PADTYPE.PAD_CHANGE: battle.PushEvent(BattleEventType.UnitChangeTrigger, Character, changeindex.In(Machine)); break;
            case PADTYPE.PAD_ASSISTSKILL: battle.PushEvent(BattleEventType.AssistSkillTrigger, Character); break;
            default:
                // stepMove has no effect here: whoever the player leads runs.
                if (Way(isLed: true) is { } way)
                    battle.PushStickChangeEvent(way, default, 1, true);
                break;
        }
    }

    /// <summary>East and north in the world; null for one who knows no way.</summary>
    /// <param name="isLed">Whom the player leads has no sideways: he comes nearer.</param>
    Vector2? Way(bool isLed)
    {
        if (PadType is PADTYPE.PAD_U or PADTYPE.PAD_D)
            return OnGround(Character.Forward * (PadType == PADTYPE.PAD_U ? 1 : -1));
        var goal = Mind.Target?.Position;
        // Only straight ahead and straight back may fall back on the spawn zone; the other ways
        // end in null without a target.
        if (goal is null && PadType is PADTYPE.PAD_F or PADTYPE.PAD_B)
            goal = Mind.TargetSpawn.Exists() ? Mind.TargetSpawn.Position : null;
        // Standing exactly on the goal leaves no direction, and normalising a zero vector would
        // give NaN.
        if (goal is not { } there || there == Character.Position)
            return null;
        var ahead = Vector3.Normalize(there - Character.Position);
        // With the target due north, ahead is (0, 0, 1): PAD_L gives (-1, 0, 0), which is west,
        // and PAD_R gives (1, 0, 0). For the one the player leads, both drop to the last case and
        // go ahead.
        var way = PadType switch
        {
            PADTYPE.PAD_L when !isLed => Vector3.Cross(ahead, Vector3.UnitY),
            PADTYPE.PAD_R when !isLed => Vector3.Cross(Vector3.UnitY, ahead),
            PADTYPE.PAD_B => -ahead,
            PADTYPE.PAD_FL => Detour.Turned(ahead, -45),
            PADTYPE.PAD_FR => Detour.Turned(ahead, 45),
            PADTYPE.PAD_BL => Detour.Turned(ahead, -135),
            PADTYPE.PAD_BR => Detour.Turned(ahead, 135),
            _ => ahead,
        };
        // A step on an own pad goes straight; all else is led by Mind.Detour, which is told how
        // far the goal still is.
        return OnGround(stepMove && !isLed ? way : Mind.Detour.Lead(Character.Position, way, Vector3.Distance(there, Character.Position)));
    }

    /// <summary>
    /// The height is dropped and the rest isn't stretched: (0, 0.8, 0.6) becomes (0, 0.6), which is
    /// shorter than 1.
    /// </summary>
    static Vector2 OnGround(Vector3 way) => new(way.X, way.Z);
}
