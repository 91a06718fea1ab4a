/*
 * Takes the program's version from its assembly, as text of three parts and as a number packed
 * from that text.
 */
using System.Globalization;

namespace Qov;

public static class VersionConst
{
    static readonly Version program = typeof(VersionConst).Assembly.GetName().Version ?? new Version(1, 0, 0);

    /// <summary>The version of the messages.</summary>
    public static string ApplicationServerVersion => Deployment.Current.serverVersion;

    public static string ApplicationVersion { get; } = program.ToString(3);

    /// <summary>Four bits a part: 1.2.3 is 0x123.</summary>
    public static long ApplicationIntegerVersion { get; } = Pack(ApplicationVersion);

    /// <summary>
    /// 1.10.3 gives 0x1A3, which is 419; a part above 15 would spill into the bits of the one
    /// before.
    /// </summary>
    public static long Pack(string version) =>
        version.Split('.').Aggregate(0L, (packed, part) => packed << 4 | long.Parse(part, CultureInfo.InvariantCulture));
}
