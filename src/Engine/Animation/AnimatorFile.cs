/*
 * Turns an animator's template into bytes and back. Write and Read mirror each other field by
 * field, with a count before each list and no version or field marks, so a change of order or
 * width in one needs the same in the other. The local functions in each share its one writer or
 * reader, so the order of calls is the order of the bytes.
 */
using System.Text;

namespace Qov.Engine;

/// <summary>An animator's template in an archive.</summary>
public static class AnimatorFile
{
    /// <summary>
    /// Counts must fit their casts: 65,535 states or values in a track, 255 tracks, events or ways.
    /// </summary>
    public static byte[] Write(AnimatorTemplate template)
    {
        using var file = new MemoryStream();
        using var writer = new BinaryWriter(file, Encoding.UTF8);
        writer.Write(template.Name);
        Go(template.Go);
        writer.Write((ushort)template.States.Length);
        foreach (var state in template.States)
        {
            writer.Write(state.Name);
            // -1 stands for an unset time; 0 stays a real time.
            writer.Write(state.Time ?? -1);
            // Unset comes back as false, which plays the same.
            writer.Write(state.Loops == true);
            writer.Write(state.Then ?? "");
            // A lone line break keeps null (its own name triggers it) apart from an empty list
            // (nothing does). Names are split at spaces again, so none may contain one.
            writer.Write(state.On is null ? "\n" : string.Join(' ', state.On));
            writer.Write(state.From is null ? "\n" : string.Join(' ', state.From));
            Go(state.Go);
            writer.Write((byte)state.Tracks.Length);
            foreach (var track in state.Tracks)
            {
                // Enums are stored by number, so reordering their members changes what written
                // files mean.
                writer.Write((byte)track.Property);
                writer.Write((byte)track.Ease);
                writer.Write(track.Part);
                writer.Write((ushort)track.Values.Length);
                foreach (float value in track.Values)
                    writer.Write(value);
            }
            writer.Write((byte)state.Events.Length);
            foreach (var happening in state.Events)
            {
                writer.Write(happening.Time ?? -1);
                writer.Write(happening.Call);
                writer.Write(happening.Sound);
            }
        }
        writer.Flush();
        return file.ToArray();

        void Go(AnimatorGo[] ways)
        {
            writer.Write((byte)ways.Length);
            foreach (var way in ways)
            {
                writer.Write(way.To);
                writer.Write(way.Parameter);
                writer.Write((byte)way.Test);
                writer.Write(way.Value);
            }
        }
    }

    public static AnimatorTemplate Read(byte[] file)
    {
        using var reader = new BinaryReader(new MemoryStream(file), Encoding.UTF8);
        string name = reader.ReadString();
        var go = Go();
        var states = new AnimatorState[reader.ReadUInt16()];
        // Initializers run in the order they are written, so moving a line here misreads all that
        // follows.
        for (int i = 0; i < states.Length; i++)
            states[i] = new AnimatorState(reader.ReadString())
            {
                Time = Seconds(),
                Loops = reader.ReadBoolean(),
                Then = reader.ReadString() is { Length: > 0 } next ? next : null,
                On = Words(),
                From = Words(),
                Go = Go(),
                Tracks = Many(reader.ReadByte(), Track),
                Events = Many(reader.ReadByte(), () => new AnimatorEvent
                {
                    Time = Seconds(), Call = reader.ReadString(),
                    Sound = reader.ReadString()
                }),
            };
        return new AnimatorTemplate(name, states) { Go = go };

        AnimatorTrack Track()
        {
            // Read ahead of the values, because constructor arguments are evaluated before the
            // initializer that sets these two.
            var (property, ease, part) = ((AnimatorProperty)reader.ReadByte(), (AnimatorEase)reader.ReadByte(), reader.ReadString());
            return new AnimatorTrack(property, Many(reader.ReadUInt16(), reader.ReadSingle)) { Ease = ease, Part = part };
        }

        AnimatorGo[] Go() =>
            Many(reader.ReadByte(), () => new AnimatorGo(reader.ReadString(), reader.ReadString(), (AnimatorTest)reader.ReadByte(),
            reader.ReadInt32()));

        float? Seconds() => reader.ReadSingle() is var seconds and >= 0 ? seconds : null;

        // "run jump" gives two names, "" an empty array, a line break null.
        string[]? Words() =>
            reader.ReadString() is var words && words == "\n" ? null : words.Split(' ', StringSplitOptions.RemoveEmptyEntries);
    }

    static T[] Many<T>(int count, Func<T> read)
    {
        var items = new T[count];
        for (int i = 0; i < count; i++)
            items[i] = read();
        return items;
    }
}
