/*
 * Checks two things that blows bring about: gauges that fill for certain statues, and a called
 * fighter's grudge over blows on his caller. In the first test AttackDealt messages go straight to
 * the striker's object, where a Listener beside the other components writes down the stage
 * messages sent in answer. In the second, Damage events go through BattleManager, and the called
 * fighter's offence is read after each round. Both build their world first, since fighters and
 * tables come from ActionWorld.
 */
using static Qov.AttackData;

namespace Qov.Tests.Battle;

/// <summary>What only some statues have: blows fill it, stages come, and the character is told.</summary>
public class GiftTests : EngineTest
{
    sealed partial class Listener : Component, ObjectMessageReceiver
    {
        public List<string> Heard { get; } = [];

        public void OnMessageRecieve(ObjectMessage.Type messageType, ObjectMessage.Data data)
        {
            // Compares by the order of the enum: a member placed between these two would be heard
            // as well.
            if (messageType is >= ObjectMessage.Type.MagneticForceLevelChanged and <= ObjectMessage.Type.ShowFearSign)
                Heard.Add(messageType.ToString());
        }
    }

    /// <summary>So many blows of one kind, and what was told of them.</summary>
    [Theory]
    [InlineData("4010", Option.GetFearPoint, 3, "")]
    [InlineData("4010", Option.GetFearPoint, 4, "FearStageChanged")]
    [InlineData("4010", Option.GetFearPoint, 13, "FearStageChanged FearStageChanged FearStageChanged")]
    [InlineData("4110", Option.GetFamiliarPoint, 4, "FamiliarGaugeStepIncreased")]
    [InlineData("4110", Option.GetFamiliarPoint, 12,
        "FamiliarGaugeStepIncreased FamiliarGaugeStepIncreased FamiliarGaugeStepIncreased HighModeChanged")]
    [InlineData("4000", Option.GetFearPoint, 13, "")]
    public void Blows_fill_what_a_statue_has(string person, Option option, int blows, string told)
    {
        ActionWorld.Create();
        ActionWorld.UseTables();
        var (striker, target) = (ActionWorld.Fighter(CharacterSide.Player), ActionWorld.Fighter(CharacterSide.Enemy));
        var listener = striker.Object.Add<Listener>();
        striker.SetCharacterId($"{person}_0_somebody");
        striker.SetFromServerData(new(new StatueInfo { statueId = $"{person}_01", hp = 1000 }, CharacterSide.Player));
        striker.ForceChangeTargetObject(target);
        for (int i = 0; i < blows; i++)
        {
            // Each blow is a new volume, so its two contacts count once: three blows make 3 × 8 =
            // 24 and no stage, four make 32 and the first.
            var blow = new SceneObject("blow").Add<AttackCollision>();
            blow.Setup(striker.Handle, new() { option = option, fearPoint = 8 });
            for (int contact = 0; contact < 2; contact++) // a volume frightens once
                ObjectMessage.SendMessage(ObjectMessage.Type.AttackDealt, striker.Object, new AttackDealtMessageData(target, blow));
        }
        Assert.Equal(told, string.Join(' ', listener.Heard));
        // Thirteen blows make 13 × 8 = 104 points, enough for the sign to show on the one who is
        // struck, not on the striker.
        Assert.Equal(blows == 13 && person == "4010", target.Status!.IsFearSignAppear());
    }

    [Theory]
    [InlineData(SkillCharacterOption.GrudgeEnergy, "100 115 115 115 130")]
    [InlineData(SkillCharacterOption.CameraShakePermission, "100 100 100 100 100")]
    public void Whoever_was_called_bears_a_grudge_for_each_blow_on_his_caller(SkillCharacterOption option, string strength)
    {
        ActionWorld.Create();
        ActionWorld.UseTables();
        CollisionManager.CreateInstance();
        CollisionManager.Instance.Init();
        var (caller, called) = (ActionWorld.Fighter(CharacterSide.Player), ActionWorld.Fighter(CharacterSide.Player));
        ((CharacterStatus)called.Status!).InitializePowers(100, 100);
        called.SetupSkillCharacter(caller.Handle, SkillCharacterType.Dummy_22, SkillSlotType.Special1, 0, option);
        // Select is lazy, so Join runs the rounds one after another. Power rises with the caller's
        // second and fifth blow; if his own counted, the first round would already hold two.
        Assert.Equal(strength, string.Join(' ', Enumerable.Range(0, 5).Select(_ =>
        {
            BattleManager.Instance.PushEvent(BattleManager.BattleEventType.Damage, caller, 10);
            BattleManager.Instance.PushEvent(BattleManager.BattleEventType.Damage, called, 10); // his own don't count
            return called.Status!.GetOffensePower();
        })));
    }
}
