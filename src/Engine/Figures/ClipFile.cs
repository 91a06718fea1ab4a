/*
 * Turns a clip into bytes and back with no field names or version mark, so the order of the writes
 * is the whole format. Read must ask for the same types in the same order as Write; a field added
 * to one alone shifts all that follows it.
 */
using System.Numerics;
using System.Text;

namespace Qov.Engine;

/// <summary>A clip in an archive.</summary>
public static class ClipFile
{
    public static byte[] Write(Clip clip)
    {
        using var file = new MemoryStream();
        using var writer = new BinaryWriter(file, Encoding.UTF8);
        writer.Write(clip.Name);
        writer.Write(clip.Length);
        writer.Write(clip.Loops);
        Keys(clip.Way);
        Keys(clip.Turn);
        // One byte holds the count, so a clip can have at most 255 tracks.
        writer.Write((byte)clip.Tracks.Length);
        foreach (var track in clip.Tracks)
        {
            writer.Write(track.Bone);
            Keys(track.Turns);
            Keys(track.Moves);
        }
        writer.Flush();
        return file.ToArray();

        void Keys(ClipKey[] keys)
        {
            // A count of up to 65535 goes ahead of 16 bytes a key: two keys take 34 bytes, an
            // empty list just 2.
            writer.Write((ushort)keys.Length);
            foreach (var (time, value) in keys)
            {
                writer.Write(time);
                writer.Write(value.X);
                writer.Write(value.Y);
                writer.Write(value.Z);
            }
        }
    }

    public static Clip Read(byte[] file)
    {
        using var reader = new BinaryReader(new MemoryStream(file), Encoding.UTF8);
        // A tuple is evaluated from left to right, which keeps these reads in the order of the
        // file.
        var (name, length, loops, way, turn) = (reader.ReadString(), reader.ReadSingle(), reader.ReadBoolean(), Keys(), Keys());
        var tracks = new ClipTrack[reader.ReadByte()];
        for (int i = 0; i < tracks.Length; i++)
            tracks[i] = new ClipTrack(reader.ReadString(), Keys(), Keys());
        return new Clip(name, length, loops, tracks) { Way = way, Turn = turn };

        ClipKey[] Keys()
        {
            var keys = new ClipKey[reader.ReadUInt16()];
            for (int i = 0; i < keys.Length; i++)
                keys[i] = new ClipKey(reader.ReadSingle(), new Vector3(reader.ReadSingle(), reader.ReadSingle(), reader.ReadSingle()));
            return keys;
        }
    }
}
