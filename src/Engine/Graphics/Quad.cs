using System.Numerics;
using System.Runtime.InteropServices;

namespace Qov.Engine;

enum QuadKind : byte { Picture, Glyph, Box, Sector }

/// <summary>One rectangle as the graphics memory reads it, 48 bytes. Place and axes are in pixels of the target.</summary>
[StructLayout(LayoutKind.Sequential, Pack = 4)]
struct Quad
{
    public Vector2 Origin, AxisX, AxisY;
    public ushort Left, Top, Right, Bottom; // in the picture, 65535 being its whole width or height
    public uint Color, BottomColor, OutlineColor;
    public byte Light; // 255 adds its colour to what lies below
    public byte A, B, C; // Box: corner radius, softness, width of the line, in pixels; Sector: share (two bytes), direction
}

/// <summary>Neighbouring quads that one call draws.</summary>
readonly record struct QuadRun(QuadKind Kind, Texture? Texture, Rect? Clip, SoftEnds Ends, int Start, int Count);

/// <summary>Where what is drawn fades out, in pixels: beyond these heights it is gone. A length of 0 is a sharp end.</summary>
readonly record struct SoftEnds(float Top, float TopLength, float Bottom, float BottomLength);
