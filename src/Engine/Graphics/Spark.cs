using System.Numerics;
using System.Runtime.InteropServices;

namespace Qov.Engine;

/// <summary>One particle as the graphics memory reads it: a flat picture in space, 40 bytes.</summary>
[StructLayout(LayoutKind.Sequential, Pack = 4)]
struct Spark
{
    public Vector3 Center, AxisX, AxisY;
    public uint Color;
}
