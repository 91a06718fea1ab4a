/*
 * Keeps a magnetic level and its remaining time; Raise, Clear and the countdown in Step all go
 * through Set.
 */
namespace Qov;

/// <summary>Some blows make whom they hit magnetic for a while: bullets turn to him.</summary>
public sealed class MagneticForceStatus(CharacterObject owner)
{
    float secondsLeft;

    public int Level { get; private set; }

    public void Raise(int levels)
    {
        if (CharacteristicSkillParameter.GetMagneticForceParameter() is { } param)
            Set(Math.Min(Level + levels, param.LevelMax), param);
    }

    public void Clear() => Set(0, null);

    void Set(int level, MagneticForceParam? param)
    {
        // Renewed before the level is compared: another blow at LevelMax restarts the time, though
        // it sends no message.
        secondsLeft = param?.Of(level)?.seconds ?? 0;
        if (level == Level)
            return;
        Level = level;
        ObjectMessage.SendMessage(ObjectMessage.Type.MagneticForceLevelChanged, owner.Object, level);
    }

    internal void Step(float seconds)
    {
        if (Level > 0 && (secondsLeft -= seconds) <= 0)
            Clear();
    }
}
