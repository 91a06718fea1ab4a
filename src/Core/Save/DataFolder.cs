namespace Qov;

/// <summary>Where the game keeps its files on this device. The program chooses the folder before it starts.</summary>
public static class DataFolder
{
    public static string Path { get; set; } =
        System.IO.Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.Create), "Qov");
}
