/*
 * Packs a record by walking its fields: ToBytes makes a buffer, Write announces the field count,
 * and the record's WriteFields gets this writer to pack the fields with, down through nested
 * records and lists. For whole numbers, texts and counts the size picks the header. Byte, Two,
 * Three and Five put the bytes into the output, numbers high byte first. The struct holds nothing
 * but the output, so a copy of it goes on where the other stopped.
 */
using System.Buffers;
using System.Text;
using static System.Buffers.Binary.BinaryPrimitives;

namespace Qov.Socket;

/// <summary>Packs records as MessagePack of the old kind, which knows neither short binary nor 8-bit texts.</summary>
public readonly struct PackWriter(IBufferWriter<byte> output)
{
    /// <summary>
    /// The span looks into the buffer's own array and keeps it alive after the return.
    /// </summary>
    public static ReadOnlySpan<byte> ToBytes(SocketRecord record)
    {
        var buffer = new ArrayBufferWriter<byte>();
        new PackWriter(buffer).Write(record);
        return buffer.WrittenSpan;
    }

    public void Write(SocketRecord? record)
    {
        if (record is null)
        {
            Byte(0xC0);
            return;
        }
        // The number of pairs comes before the pairs, so FieldCount must equal what WriteFields
        // writes, or a reader takes what follows for part of this record.
        Count(record.FieldCount, 0x80, 0xDE);
        record.WriteFields(this);
    }

    /// <summary>The shortest form with a sign: 128 takes two bytes.</summary>
    public void Write(int value)
    {
        // -1 is the single byte FF, -33 needs D0 DF, and 200 goes as D1 00 C8 because D0 ends at
        // 127.
        if (value is >= -32 and <= sbyte.MaxValue)
            Byte((byte)value);
        else if (value is >= sbyte.MinValue and <= sbyte.MaxValue)
            Two(0xD0, (byte)value);
        else if (value is >= short.MinValue and <= short.MaxValue)
            Three(0xD1, (ushort)value);
        else
            Five(0xD2, (uint)value);
    }

    /// <summary>
    /// Unsigned 200 is CC C8, so a field's type decides its bytes.
    /// </summary>
    public void Write(uint value)
    {
        if (value <= 0x7F)
            Byte((byte)value);
        else if (value <= byte.MaxValue)
            Two(0xCC, (byte)value);
        else if (value <= ushort.MaxValue)
            Three(0xCD, (ushort)value);
        else
            Five(0xCE, value);
    }

    public void Write(float value) => Five(0xCA, BitConverter.SingleToUInt32Bits(value));

    public void Write(bool value) => Byte(value ? (byte)0xC3 : (byte)0xC2);

    public void Write(string? text)
    {
        if (text is null)
        {
            Byte(0xC0);
            return;
        }
        // The header counts UTF-8 bytes, not characters, and has to come first. 32 bytes give DA
        // 00 20.
        int length = Encoding.UTF8.GetByteCount(text);
        if (length <= 31)
            Byte((byte)(0xA0 | length));
        else if (length <= ushort.MaxValue)
            Three(0xDA, (ushort)length);
        else
            Five(0xDB, (uint)length);
        Encoding.UTF8.GetBytes(text, output);
    }

    public void Write(List<string>? list)
    {
        Begin(list);
        foreach (string text in list ?? [])
            Write(text);
    }

    public void Write<T>(List<T>? list) where T : SocketRecord
    {
        Begin(list);
        foreach (var record in list ?? [])
            Write(record);
    }

    /// <summary>
    /// An absent list is nil and an empty one is 90, so a reader can tell them apart.
    /// </summary>
    void Begin<T>(List<T>? list)
    {
        if (list is null)
            Byte(0xC0);
        else
            Count(list.Count, 0x90, 0xDC);
    }

    /// <summary>Of a list or a record: up to 15 in one byte.</summary>
    void Count(int count, byte small, byte large)
    {
        // Three fields give 83, and 16 items give DC 00 10. The 32-bit form is one above the
        // 16-bit one: DC and DD, DE and DF.
        if (count <= 15)
            Byte((byte)(small | count));
        else if (count <= ushort.MaxValue)
            Three(large, (ushort)count);
        else
            Five((byte)(large + 1), (uint)count);
    }

    void Byte(byte value)
    {
        output.GetSpan(1)[0] = value;
        output.Advance(1);
    }

    void Two(byte form, byte value)
    {
        Byte(form);
        Byte(value);
    }

    void Three(byte form, ushort value)
    {
        // Header and number are laid into one span, and they count as written only with Advance.
        var span = output.GetSpan(3);
        span[0] = form;
        WriteUInt16BigEndian(span[1..], value);
        output.Advance(3);
    }

    void Five(byte form, uint value)
    {
        var span = output.GetSpan(5);
        span[0] = form;
        WriteUInt32BigEndian(span[1..], value);
        output.Advance(5);
    }
}
