/*
 * Generates, at compile time, a key and value write for each field and a switch that reads a value
 * back by its key. Source takes one field list from RecordFields and builds the count, writes and
 * cases from it, so they agree.
 */
using System.Text;
using Microsoft.CodeAnalysis;

namespace Qov.Generator;

/// <summary>Writes how each partial class that derives from Qov.Socket.SocketRecord is packed and unpacked, its own fields first.</summary>
[Generator]
public sealed class PackGenerator : IIncrementalGenerator
{
    public void Initialize(IncrementalGeneratorInitializationContext context) => RecordFields.Register(context, Source);

    static (string? Name, string Text) Source(INamedTypeSymbol type)
    {
        if (!RecordFields.Derives(type, "Qov.Socket.SocketRecord")) return default;
        var fields = RecordFields.Of(RecordFields.Bases(type));
        if (fields.Count == 0) return default;

        var text = new StringBuilder($"public override int FieldCount => {fields.Count};\n");
        text.Append("public override void WriteFields(PackWriter pack)\n{\n");
        foreach (var field in fields) text.Append($"pack.Write(\"{field.Name}\");\npack.Write(@{field.Name});\n");
        text.Append("}\npublic override bool ReadField(string key, ref PackReader pack)\n{\nswitch (key)\n{\n");
        foreach (var field in fields) text.Append($"case \"{field.Name}\": pack.Read(ref @{field.Name}); return true;\n");
        // An unknown key returns false with its value still unread in pack, so the caller has to
        // deal with that value.
        text.Append("default: return false;\n}\n}\n");
        return RecordFields.Partial(type, "Pack", text.ToString());
    }
}
