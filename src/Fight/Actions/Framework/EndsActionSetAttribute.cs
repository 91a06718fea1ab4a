namespace Qov;

/// <summary>Marks an action after which its set is over, so that the check of the content finds sets that never end.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class EndsActionSetAttribute : Attribute;
