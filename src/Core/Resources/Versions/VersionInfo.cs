using Qov;

namespace GwSystem.GwIO;

/// <summary>A file that the server has for download.</summary>
public partial class VersionInfo : Record
{
    /// <summary>The name that the client asks by.</summary>
    public string path = "";

    /// <summary>The name under which it is served and kept, if <see cref="isObfuscation"/> says so.</summary>
    public string ObfuscationPath = "";

    /// <summary>Of the file as it is served, in lower-case hexadecimal digits.</summary>
    public string md5Sum = "";

    /// <summary>
    /// Tells what it is made of, if the server makes it only when somebody asks: then sum and size may be unknown until it comes.
    /// </summary>
    public string madeOf = "";

    /// <summary>Another one means another file.</summary>
    public string Version => madeOf != "" ? madeOf : md5Sum;

    public long size;
    public bool isEncrypt, isObfuscation;

    /// <summary>The name under which it is served and kept.</summary>
    public string FileName => isObfuscation && ObfuscationPath != "" ? ObfuscationPath : path;
}

/// <summary>All files that the server has for download.</summary>
public partial class AssetBundleVersionInfo : Record
{
    public string CreateTime = "";
    public long TotalSize;
    public List<VersionInfo> VersionData = [];
}
