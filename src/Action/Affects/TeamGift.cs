namespace Qov;

/// <summary>What a character has of the others of its team.</summary>
/// <param name="SpeedUp">Percent of the speed that a rush gives to others.</param>
/// <param name="Permille">Of its own attack and defence; below 0 it has given more than it got.</param>
public readonly record struct TeamGift(int Offense, int Defense, int SpeedUp, int Permille);
