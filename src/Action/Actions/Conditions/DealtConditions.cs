/*
 * Tells whether enough blows have landed, with one test, HasDealt, shared by three conditions. The
 * base asks the object's own AttackReceiver and counts by Animation. The first subclass overrides
 * CounterType with an authored one, and the last also overrides Holds to ask the characters that
 * the owner's skills have called.
 */
namespace Qov;

/// <summary>So many of its hits have landed since the clip began, or another count says.</summary>
public partial class FsmEventAttackDealtCount() : Condition<CharacterObject>("AttackDealtCount")
{
    [Authored] public int count = 0;
    [Authored] public bool targetCharacterOnly;

    protected virtual DealtAttackCounter.Type CounterType => DealtAttackCounter.Type.Animation;

    protected override bool Holds => HasDealt(Object.Get<AttackReceiver>());

    /// <summary>
    /// Without a receiver the answer is no, even for a count of 0.
    /// </summary>
    protected bool HasDealt(AttackReceiver? attacker) => attacker?.CheckDealtAttackCount(count, targetCharacterOnly, CounterType) == true;
}

public partial class FsmEventAttackDealtCountWithType : FsmEventAttackDealtCount
{
    [Authored] public DealtAttackCounter.Type counterType = DealtAttackCounter.Type.Animation;

    protected override DealtAttackCounter.Type CounterType => counterType;
}

/// <summary>The same of those whom its skills have called.</summary>
public sealed partial class FsmEventAttackDealtCountSkillCreateCharacter : FsmEventAttackDealtCountWithType
{
    /// <summary>None: whoever it is.</summary>
    [Authored] public SkillCharacterType characterType = SkillCharacterType.None;

    /// <summary>
    /// Hits aren't added up: with a count of 3, two called characters with 2 hits each don't fulfil
    /// it. Handles that no longer lead to a character are passed over.
    /// </summary>
    protected override bool Holds
    {
        get
        {
            foreach (var handle in Owner?.SkillCharacterHandles ?? [])
                if (GameObjectManager.Instance.GetObject<CharacterObject>(handle) is { } called
                    && (characterType == SkillCharacterType.None || characterType == called.SkillCharacterType)
                    && HasDealt(called.ActionController?.AttackReceiver))
                    return true;
            return false;
        }
    }
}
