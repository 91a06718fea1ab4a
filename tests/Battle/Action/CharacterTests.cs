/*
 * Checks the register of game objects while it changes during a walk, and the limits on using a
 * skill. Each test starts from a new world with one player-side fighter, who is the first object
 * in the register and the owner of the skill.
 */
using GwSystem.GwMotora;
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

    /// <summary>Whoever deletes others while he walks over them meets none of those, nor anybody who came meanwhile.</summary>
    [Fact]
    public void A_walk_survives_who_comes_and_goes()
    {
        CharacterObject[] all = [character, .. Enumerable.Range(0, 4).Select(static _ => ActionWorld.Fighter(CharacterSide.Enemy))];
        List<ObjectHandle> met = [];
        GameObjectManager.Instance.CheckAllObject((handle, _) =>
        {
            met.Add(handle);
            // At the second of five, one already met, one still ahead and a newcomer are dealt
            // with at once. The walk must go on to the fourth and fifth without skipping or
            // repeating anybody.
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

    [Fact]
    public void A_skill_rests_and_has_so_many_uses()
    {
        var status = (CharacterStatus)character.Status!;
        // At level 10 the rate is the upper figure, 380, and the slot reports skill number 3, the
        // end of the id.
        var skill = new SkillInfo { skillId = "SKILL_9999_03", skillLevel = 10, magnificationLv01 = 200, magnificationLv10 = 380, coolDown = 4, limitCount = 2 };
        skill.MarkInit();
        status.SetSkill(SkillSlotType.Special1, skill);
        Assert.Equal((3, 380), (status.GetSkillId(SkillSlotType.Special1), status.GetSkillOffensePowerRate(SkillSlotType.Special1)));
        List<bool> can = [];
        for (int use = 0; use < 3; use++)
        {
            can.Add(status.CanUseSkill(SkillSlotType.Special1));
            character.PaySkillCost(SkillSlotType.Special1, sendLog: false);
            can.Add(status.CanUseSkill(SkillSlotType.Special1));
            // Four seconds end the rest exactly. Uses one and two go from true to false; the third
            // stays false although rested, because both uses are spent.
            status.Step(4);
        }
        Assert.Equal([true, false, true, false, false, false], can);
    }
}
