/*
 * Reads records from MessagePack bytes, moving forward through one span. ReadFields takes a map's
 * keys one by one and lets the record read each value through this same reader, by the Read
 * overload for the field's type. Lists of records lead back into ReadFields, so nesting follows
 * the data. A form that the wanted type doesn't accept, an unknown key or a body that ends too
 * early throws FormatException.
 */
using System.Text;
using static System.Buffers.Binary.BinaryPrimitives;

namespace Qov.Socket;

/// <summary>Unpacks records. What another form could say is refused, so that both sides agree on every byte.</summary>
public ref struct PackReader(ReadOnlySpan<byte> bytes)
{
    /// <summary>
    /// What hasn't been read yet. It only shrinks from the front, so its length also bounds what
    /// may still be announced.
    /// </summary>
    ReadOnlySpan<byte> rest = bytes;

    /// <summary>False for nil in the record's place. Fields that don't come stay as they are.</summary>
    public bool ReadFields(SocketRecord record)
    {
        if (TakeNil())
            return false;
        // The reader goes to the record by reference: a copy would leave this one's position
        // before the value, and the next key would be read from the wrong place.
        for (int left = Count(0x80, 0xDE); left > 0; left--)
        {
            string? key = null;
            Read(ref key);
            if (key is null || !record.ReadField(key, ref this))
                throw new FormatException($"{record.GetType().Name} has no field {key}");
        }
        return true;
    }

    public void Read(ref int value)
    {
        byte form = Next();
        // One byte holds -32 to 127: 0x05 is 5, and 0xFF read as signed is -1. An unsigned value
        // above int.MaxValue fails the 0xCE guard and ends in the refusal.
        value = form switch
        {
            <= 0x7F or >= 0xE0 => (sbyte)form,
            0xCC => Next(),
            0xCD => ReadUInt16BigEndian(Take(2)),
            0xCE when ReadUInt32BigEndian(Take(4)) is <= int.MaxValue and var large => (int)large,
            0xD0 => (sbyte)Next(),
            0xD1 => ReadInt16BigEndian(Take(2)),
            0xD2 => ReadInt32BigEndian(Take(4)),
            _ => throw Refusal(form, "a whole number"),
        };
    }

    public void Read(ref uint value)
    {
        byte form = Next();
        value = form switch
        {
            <= 0x7F => form,
            0xCC => Next(),
            0xCD => ReadUInt16BigEndian(Take(2)),
            0xCE => ReadUInt32BigEndian(Take(4)),
            _ => throw Refusal(form, "a number without sign"),
        };
    }

    public void Read(ref float value)
    {
        byte form = Next();
        value = form == 0xCA ? ReadSingleBigEndian(Take(4)) : throw Refusal(form, "a single float");
    }

    public void Read(ref bool value)
    {
        byte form = Next();
        value = form is 0xC2 or 0xC3 ? form == 0xC3 : throw Refusal(form, "yes or no");
    }

    public void Read(ref string? value)
    {
        if (TakeNil())
        {
            value = null;
            return;
        }
        byte form = Next();
        // The short form keeps its length in the low five bits: 0xA5 announces 5 bytes. Lengths
        // count UTF-8 bytes, not characters.
        int length = form switch
        {
            >= 0xA0 and <= 0xBF => form & 0x1F,
            0xDA => ReadUInt16BigEndian(Take(2)),
            0xDB => Length(),
            _ => throw Refusal(form, "a text"),
        };
        value = Encoding.UTF8.GetString(Take(length));
    }

    public void Read(ref List<string>? list)
    {
        if (!Begin(ref list, out int count))
            return;
        for (; count > 0; count--)
        {
            string? text = null;
            Read(ref text);
            // A nil among the texts becomes an empty one, so the list never holds null.
            list!.Add(text ?? "");
        }
    }

    public void Read<T>(ref List<T>? list) where T : SocketRecord, new()
    {
        if (!Begin(ref list, out int count))
            return;
        for (; count > 0; count--)
        {
            var record = new T();
            // The answer is ignored on purpose of the count: a nil here still adds a record, with
            // its fields as the constructor left them.
            ReadFields(record);
            list!.Add(record);
        }
    }

    /// <summary>
    /// Keeps nil and empty apart: nil sets the list to null and returns false, while a count of 0
    /// gives an empty list and true. A list that was there before is replaced, not filled further.
    /// </summary>
    bool Begin<T>(ref List<T>? list, out int count)
    {
        bool isNil = TakeNil();
        count = isNil ? 0 : Count(0x90, 0xDC);
        list = isNil ? null : [];
        return !isNil;
    }

    /// <summary>
    /// Takes the bases for maps or lists. With 0x80 and 0xDE, 0x83 means 3 entries, 0xDE puts the
    /// count in the next two bytes and 0xDF, one higher, in the next four.
    /// </summary>
    int Count(byte small, byte large)
    {
        byte form = Next();
        if ((form & 0xF0) == small)
            return form & 0x0F;
        if (form == large)
            return ReadUInt16BigEndian(Take(2));
        if (form == large + 1)
            return Length();
        throw Refusal(form, small == 0x80 ? "a record" : "a list");
    }

    /// <summary>Whatever is counted takes a byte at least: more than there are can't come.</summary>
    int Length()
    {
        // Compared before the cast, so a huge count can neither turn negative nor start a long
        // loop: with 10 bytes left, an announced 11 is refused at once.
        uint length = ReadUInt32BigEndian(Take(4));
        return length <= rest.Length ? (int)length : throw new FormatException("The body ends too early");
    }

    /// <summary>
    /// Moves on only if the next byte is nil; otherwise that byte stays for the caller to read as a
    /// form.
    /// </summary>
    bool TakeNil()
    {
        if (rest is not [0xC0, ..])
            return false;
        rest = rest[1..];
        return true;
    }

    byte Next() => Take(1)[0];

    /// <summary>
    /// All reading ends up here, so this one check keeps every read within the body.
    /// </summary>
    ReadOnlySpan<byte> Take(int count)
    {
        if (count > rest.Length)
            throw new FormatException("The body ends too early");
        var taken = rest[..count];
        rest = rest[count..];
        return taken;
    }

    static FormatException Refusal(byte form, string wanted) => new($"0x{form:X2} where {wanted} belongs");
}
