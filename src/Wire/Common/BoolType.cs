namespace Qov;

/// <summary>The server's flags are numbers.</summary>
public enum BoolType { False, True }
