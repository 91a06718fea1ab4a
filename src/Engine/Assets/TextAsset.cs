using System.Text;

namespace Qov.Engine;

/// <summary>A text, or any other file that the game reads by itself.</summary>
public sealed class TextAsset(string name, byte[] bytes)
{
    public string Name => name;
    public byte[] Bytes => bytes;
    public string Text => Encoding.UTF8.GetString(bytes);
}
