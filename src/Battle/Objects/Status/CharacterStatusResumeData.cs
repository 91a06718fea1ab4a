namespace Qov;

/// <summary>A character as a stored battle remembers it.</summary>
public partial class CharacterStatusResumeData : Record
{
    public int hp;
}
