/*
 * Sends dealt blows to a striker with a given statue and compares the messages he hears with those
 * expected. The test sets up the character, the statue data and the target before the first blow,
 * then reports each blow to the striker's object, where Listener writes down the messages.
 */
using static Qov.AttackData;

namespace Qov.Tests.Battle;

/// <summary>What only some statues have: blows fill it, stages come, and the character is told.</summary>
public class GiftTests : EngineTest
{
    sealed partial class Listener : Component, ObjectMessageReceiver
    {
        public List<string> Heard { get; } = [];

        public void OnMessageRecieve<T>(ObjectMessage.Type messageType, T data)
        {
            // The range goes by the numeric order of the message types, so moving or inserting
            // members there changes what is heard. AttackDealt itself must stay outside it.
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
        // The listener sits on the striker's object because messages are sent to an object's
        // components. It is there before the setup, so a stage message caused by the setup would
        // fail the test too.
        var listener = striker.Object.Add<Listener>();
        striker.SetCharacterId($"{person}_0_somebody");
        striker.SetFromServerData(new(new StatueInfo { statueId = $"{person}_01", hp = 1000 }, CharacterSide.Player));
        striker.ForceChangeTargetObject(target);
        for (int i = 0; i < blows; i++)
        {
            var blow = new SceneObject("blow").Add<AttackCollision>();
            // At 8 points a blow, three give 24 and change nothing, while the fourth reaches 32
            // and brings the first stage. Each round needs a new blow, since a repeated contact of
            // the same one adds nothing.
            blow.Setup(striker.Handle, new() { option = option, fearPoint = 8 });
            for (int contact = 0; contact < 2; contact++) // a volume frightens once
                ObjectMessage.SendMessage(ObjectMessage.Type.AttackDealt, striker.Object, new AttackDealtMessageData(target, blow));
        }
        Assert.Equal(told, string.Join(' ', listener.Heard));
        // The sign appears on the target, not on the striker, and needs both the right statue and
        // all 13 blows.
        Assert.Equal(blows == 13 && person == "4010", target.Status!.IsFearSignAppear());
    }
}
