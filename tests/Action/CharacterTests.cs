/*
 * Checks what a fighter keeps, loses and shares: skills and buffs over time, life and kills in a
 * pair, visibility, and his place in the object manager. The constructor makes one character on
 * the player's side, and the tests add others as they need them. Time passes in two ways:
 * Game.Step runs a frame of the whole world, while Step on the status lets so many seconds pass
 * for that character alone. After uses the second way and sums up his state as text, to be
 * compared with the rows of the buff test.
 */
using System.Globalization;
using static Qov.GameObjectManager;

namespace Qov.Tests.Battle;

public class CharacterTests : EngineTest
{
    readonly CharacterObject character;

    public CharacterTests()
    {
        ActionWorld.Create();
        character = ActionWorld.Fighter(CharacterSide.Player);
    }

    [Fact]
    public void AnEffectThatServesAgainKeepsNothing()
    {
        var effect = new CharacterAffectParam { Row = new(), generalValues = [1], source = AffectSourceType.Buff, usableCountMax = 3 };
        UsedAgain.BeginsAsNew(static () => new AffectParam(), affect => affect.Begin(effect));
        UsedAgain.BeginsAsNew(static () => new ManagementSlotEffect(), slot => slot.Begin(7, character, new(), new()),
            "<ManagementId>k__BackingField");
    }

    /// <summary>Whoever deletes others while he walks over them meets none of those, nor anybody who came meanwhile.</summary>
    [Fact]
    public void A_walk_survives_who_comes_and_goes()
    {
        CharacterObject[] all = [character, .. Enumerable.Range(0, 4).Select(static _ => ActionWorld.Fighter(CharacterSide.Enemy))];
        List<ObjectHandle> met = [];
        GameObjectManager.Instance.CheckAllObject((handle, _) =>
        {
            met.Add(handle);
            // The second one deletes one who was already met and one who would come next, and
            // brings in a newcomer. The others must still be met once each, without a gap where
            // the deleted stood.
            if (handle == all[1].Handle)
            {
                GameObjectManager.Instance.DeleteObject(all[0].Handle, ObjectType.Normal);
                GameObjectManager.Instance.DeleteObject(all[2].Handle, ObjectType.Normal);
                ActionWorld.Fighter(CharacterSide.Enemy);
            }
            return true;
        }, ObjectType.Normal);
        Assert.Equal([all[0].Handle, all[1].Handle, all[3].Handle, all[4].Handle], met);
        Assert.Null(GameObjectManager.Instance.GetObject(all[2].Handle, ObjectType.Normal));
    }

    /// <summary>Two enemies stand in each other: one steps out, but not once he has fallen, nor while time stands still for him.</summary>
    [Theory]
    [InlineData("", true)]
    [InlineData("fallen", false)]
    [InlineData("frozen", false)]
    public void Who_stands_in_a_comrade_steps_out(string how, bool steps)
    {
        ModelTable.Use(new() { param = [new() { modelId = "soldier" }] });
        CharacterObject[] soldiers = [Soldier(3), Soldier(3.2f)];
        if (how == "fallen")
            ((CharacterStatus)soldiers[0].Status!).SetHp(0);
        // The character on the other side holds time, so the soldiers stand still and can't step
        // apart.
        if (how == "frozen")
            BattleManager.Instance.timeStopManager.TryBeginTimeStop(character, 2, cannotReverse: true, playTimeStopTimeline: false);
        Game.Step();
        // Measured after a first frame, so that just the next 30 count. The first soldier stands
        // 0.2 m before the second, so stepping out takes him to a smaller z.
        float before = soldiers[0].Position.Z;
        for (int i = 0; i < 30; i++)
            Game.Step();
        Assert.Equal(steps, soldiers[0].Position.Z < before);

        static CharacterObject Soldier(float z)
        {
            var soldier = ActionWorld.Fighter(CharacterSide.Enemy);
            soldier.Object.Position = new(0, 0, z);
            soldier.SetCharacterId("soldier");
            soldier.Object.Add<CapsuleShape>();
            soldier.Object.Add<Body>();
            return soldier;
        }
    }

    /// <summary>Nobody else knows the second figure: left behind, it would hear of all battles to come.</summary>
    [Fact]
    public void Both_of_a_pair_go_together()
    {
        StatueObjectManager.CreateInstance();
        // Just the handle is kept, because after the disposal it must lead to nothing in any of
        // the manager's types.
        var pair = ActionWorld.Fighter(CharacterSide.Player).Handle;
        character.FightWith(GameObjectManager.Instance.GetObject<CharacterObject>(pair)!);
        Assert.True(StatueObjectManager.Instance.DisposeStatueInstance(character.Handle));
        Assert.Null(GameObjectManager.Instance.GetObjectFromAllType(pair));
    }

    /// <summary>In town nobody is in another's way, whatever he does.</summary>
    [Fact]
    public void A_layer_of_its_own_outlasts_an_action_set()
    {
        character.SetCollisionLayer(CollisionLayer.ClanCharacter);
        // A new action set is announced here without any layer wish of its own; the layer given
        // before must still be there after it.
        ObjectMessage.SendMessage(ObjectMessage.Type.ActionSetChanged, character.Object, new GwSystem.GwMotora.ActionSetRequest(default));
        Assert.Equal(CollisionLayer.ClanCharacter, (CollisionLayer)character.Object.Layer);
    }

    [Fact]
    public void A_skill_rests_and_has_so_many_uses()
    {
        var status = (CharacterStatus)character.Status!;
        var skill = new SkillInfo
        {
            skillId = "SKILL_9999_03", skillLevel = 10, magnificationLv01 = 200, magnificationLv10 = 380,
            coolDown = 4, limitCount = 2
        };
        skill.MarkInit();
        status.SetSkill(SkillSlotType.Special1, skill);
        // The id 3 comes from the end of the skillId, and the rate is the one for level 10.
        Assert.Equal((3, 380), (status.GetSkillId(SkillSlotType.Special1), status.GetSkillOffensePowerRate(SkillSlotType.Special1)));
        List<bool> can = [];
        for (int use = 0; use < 3; use++)
        {
            can.Add(status.CanUseSkill(SkillSlotType.Special1));
            // Paid even when the skill can't be used. Four seconds end the cool down, so the
            // second use is open again; after it the limit of 2 is reached, and waiting no longer
            // helps.
            character.PaySkillCost(SkillSlotType.Special1, sendLog: false);
            can.Add(status.CanUseSkill(SkillSlotType.Special1));
            status.Step(4);
        }
        Assert.Equal([true, false, true, false, false, false], can);
    }

    /// <summary>Attack, HP, and whether small blows don't stop it: after a second, and when the buff's time is over.</summary>
    [Theory]
    [InlineData("BUFF_ATTACK_UP", 12, "400 1000 no", "320 1000 no")]
    [InlineData("BUFF_POISON", 8, "320 985 no", "320 880 no")]
    [InlineData("BUFF_GUARD", 10, "320 1000 yes", "320 1000 no")]
    public void A_buff_works_for_its_time(string buff, int seconds, string during, string after)
    {
        ActionWorld.UseTables();
        character.SetFromServerData(new(new StatueInfo { statueId = "4000_01", hp = 1000, atk = 320, def = 240 }, CharacterSide.Player));
        Assert.True(character.Affect.SetBuff(HashString.Create(buff), 1, -1, default, SkillSlotType.Count));
        Assert.Equal(during, After(1));
        // One second has passed already, so this completes the buff's time. Poison takes 15 HP a
        // second: 985 after the first, and 1000 - 8 * 15 = 880 at the end.
        Assert.Equal(after, After(seconds - 1));
        Assert.Empty(character.Affect.Buffs);
    }

    /// <summary>What assists give is the same where turns are taken: speed is there who acts first.</summary>
    [Fact]
    public void Who_is_quicker_in_turns_is_quicker_by_hand()
    {
        ActionWorld.UseTables();
        character.Affect.AddAffect(new AbilityInfo { abilityId = "AB_ASSIST_4020", abilityLevel = 1 }, AffectSourceType.AssistAbility,
            calcAffect: true);
        Assert.Equal(40, character.Affect.CharacterStatusConfig.CalcConfigValue(CharacterStatusConfigType.SkillActionSpeed, 1000));
    }

    [Fact]
    public void Whom_one_of_a_pair_fells_both_have_felled()
    {
        var pair = ActionWorld.Fighter(CharacterSide.Player);
        character.FightWith(pair);
        var fallen = ActionWorld.Fighter(CharacterSide.Enemy);
        // The blow is as big as a fighter's whole HP, so it kills. It names the second of the pair
        // as the striker, yet the first must count it too.
        ObjectMessage.SendMessage(ObjectMessage.Type.DealDamage, fallen.Object, new DealDamageMessageData(ActionWorld.Hp, 0, default, 1,
            fallen.Handle, pair.Handle, 0, 0, SkillSlotType.Attack, CharacterSide.Player));
        Assert.Equal((1, 1), (character.KillOtherCharacterCount, pair.KillOtherCharacterCount));
    }

    /// <summary>Both of a pair have what is given to one of them, but they have one life.</summary>
    [Fact]
    public void What_heals_a_pair_heals_it_once()
    {
        ActionWorld.UseTables();
        var pair = ActionWorld.Fighter(CharacterSide.Player);
        character.FightWith(pair);
        character.Status!.SetHp(500);
        foreach (var one in (ReadOnlySpan<CharacterObject>)[character, pair])
        {
            one.Affect.SetBuff(HashString.Create("BUFF_REGEN"), 1, -1, default, SkillSlotType.Count);
            ((CharacterStatus)one.Status!).Step(1);
        }
        // One second of the buff gives 25 HP. If it worked for both figures, the shared life would
        // be at 550.
        Assert.Equal(525, character.Status!.GetHp());
    }

    string After(int seconds)
    {
        var status = (CharacterStatus)character.Status!;
        // Goes second by second, and has the receiver apply its reactions after each, so that an
        // effect that works every second does so as often as in play.
        for (int i = 0; i < seconds; i++)
        {
            status.Step(1);
            character.Get<AttackReceiver>()!.ApplyAttackReaction();
        }
        string isArmored = character.Affect.HasBaseAffect(BaseAffectType.BASE_ARMOR) ? "yes" : "no";
        return $"{status.GetOffensePower()} {status.GetHp()} {isArmored}";
    }

    /// <summary>Stored, hurt and restored it is as it was; who turns time back himself has used his skill all the same.</summary>
    [Theory]
    [InlineData(BattleBackToSaveTimeType.Common, "700 0.5 1 BUFF_POISON 5")]
    [InlineData(BattleBackToSaveTimeType.Calmivor, "700 0.5 0 BUFF_POISON 5")]
    public void A_character_comes_back_as_it_was(BattleBackToSaveTimeType type, string expected)
    {
        ActionWorld.UseTables();
        var status = (CharacterStatus)character.Status!;
        character.SetFromServerData(new(new StatueInfo { statueId = "4000_01", hp = 1000, atk = 320 }, CharacterSide.Player));
        var skill = new SkillInfo { skillId = "SKILL_9999_03", skillLevel = 1, coolDown = 4, limitCount = 1 };
        skill.MarkInit();
        status.SetSkill(SkillSlotType.Special1, skill);
        status.SetHp(700);
        character.Affect.SetBuff(HashString.Create("BUFF_POISON"), 3, -1, default, SkillSlotType.Count);
        status.RestartSkillCoolTime(SkillSlotType.Special1);
        status.Step(0.5f);
        // Stepping the status has already taken 0.5 s from the buff as well. Of the 8 s of poison,
        // 8 - 0.5 - 2.5 = 5 are left, the last number in the rows.
        character.Affect.Step(2.5f);
        var stored = character.CreateResumeData().Copy<CharacterStatusResumeData>();

        // From here on the use, the buff and the life are taken away one after another, so that
        // each value in the result must come from the stored state.
        character.PaySkillCost(SkillSlotType.Special1, sendLog: false);
        character.Affect.RemoveAllBuffs();
        status.ForceKill();
        character.ResumeCharacterStatus(stored, type);
        var buff = Assert.Single(character.Affect.Buffs);
        var slot = status.skill[(int)SkillSlotType.Special1];
        // The invariant culture keeps the point in 0.5 on machines that would write a comma. The
        // third number is the uses left: 1 if the payment is undone, 0 if it stands.
        Assert.Equal(expected, string.Create(CultureInfo.InvariantCulture,
            $"{status.GetHp()} {slot.CoolTime} {slot.usableCount.left} {buff.Row.id} {buff.SecondsLeft}"));
    }

    [Fact]
    public void Who_is_hidden_before_he_comes_in_stays_hidden()
    {
        var hidden = new SceneObject("hidden") { Active = false };
        var figure = new SceneObject("figure", hidden).Add<MeshRenderer>();
        hidden.Add<CharacterObject>().SetVisibility(false);
        // He was told to hide while his object was still inactive. Becoming active must not switch
        // the renderer of the child on again.
        hidden.Active = true;
        Assert.False(figure.Enabled);
    }

    [Fact]
    public void Reasons_to_hide_count_together()
    {
        List<bool> seen = [];
        foreach (bool visible in (bool[])[false, true])
            foreach (var reason in new[] { CharacterVisibilityReason.HitStopVanish, CharacterVisibilityReason.AssistStatueVanish })
            {
                // Both reasons are set first and then lifted in the same order. Lifting the first
                // is not enough, since the second still holds; he is seen after the fourth call.
                character.SetVisibilityWithReason(visible, reason);
                seen.Add(character.Visible);
            }
        Assert.Equal([false, false, false, true], seen);
    }
}
