namespace Qov;

/// <summary>A condition of an assist's ability: so many assists of this type.</summary>
public class CondData(StatueType statueType, int count)
{
    public StatueType statueType = statueType;
    public int count = count;
}
