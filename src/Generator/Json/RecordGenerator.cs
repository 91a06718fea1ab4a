using System.Linq;
using System.Text;
using Microsoft.CodeAnalysis;

namespace Qov.Generator;

/// <summary>Writes how each partial class that derives from Qov.Record is read from JSON and written to it.</summary>
[Generator]
public sealed class RecordGenerator : IIncrementalGenerator
{
    public void Initialize(IncrementalGeneratorInitializationContext context) => RecordFields.Register(context, Source);

    static (string? Name, string Text) Source(INamedTypeSymbol type)
    {
        if (!IsRecord(type)) return default;
        var fields = RecordFields.Of(RecordFields.Bases(type).Reverse());
        if (fields.Count == 0) return default;

        // The keys stand in a class of their own, so that they exist before any static field of the record.
        var text = new StringBuilder("static class JsonKeys\n{\ninternal static readonly byte[][] All = [");
        text.Append(string.Join(", ", fields.Select(field => $"\"{field.Name}\"u8.ToArray()"))).Append("];\n}\n");
        text.Append("public override void WriteFields(global::Qov.JsonWriter json)\n{\n");
        foreach (var field in fields) text.Append($"json.Write{Kind(field.Type)}(\"{field.Name}\"u8, @{field.Name});\n");
        text.Append("}\npublic override void ReadFields(ref global::Qov.JsonReader json)\n{\nfor (var i = -1; (i = json.Next(JsonKeys.All, i)) >= 0;)\nswitch (i)\n{\n");
        for (var i = 0; i < fields.Count; i++) text.Append($"case {i}: json.Read{Kind(fields[i].Type)}(ref @{fields[i].Name}); break;\n");
        text.Append("}\n}\n");
        bool bringsPlayer = fields.Exists(field => field is { Name: "userInfo", Type.Name: "UserInfo" });
        if (bringsPlayer && RecordFields.Derives(type, "Qov.ResponseParamBase"))
            text.Append("#nullable enable\npublic override global::Qov.UserInfo? CurrentPlayer => userInfo;\n#nullable restore\n");
        return RecordFields.Partial(type, "Json", text.ToString());
    }

    // The suffix of the call that fits a field. A type without a form on the wire gets none, and so a compiler error.
    static string Kind(ITypeSymbol type) => type switch
    {
        INamedTypeSymbol { Name: "List", Arity: 1 } list => Kind(list.TypeArguments[0]) is { Length: > 0 } kind ? kind + "s" : "",
        { TypeKind: TypeKind.Enum } => "Enum",
        INamedTypeSymbol record when IsRecord(record) => "Record",
        _ => "",
    };

    static bool IsRecord(INamedTypeSymbol type) => RecordFields.Derives(type, "Qov.Record");
}
