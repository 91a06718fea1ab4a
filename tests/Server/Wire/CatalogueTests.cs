using System.Reflection;

namespace Qov.Tests.Wire;

public class CatalogueTests
{
    /// <summary>
    /// Server and client of other makes hold to this list: "/path Request(fields) Reply", then the records by their fields.
    /// A reply's common fields are left out.
    /// </summary>
    [Fact]
    public void RecordsAreAsAgreed()
    {
        var wire = typeof(Record).Assembly.GetTypes().Where(type => type.IsSubclassOf(typeof(Record)) && !type.IsAbstract).ToList();
        var requests = wire.Where(type => type.IsSubclassOf(typeof(RequestParamBase)))
            .Select(type => (RequestParamBase)Activator.CreateInstance(type)!)
            .ToDictionary(request => request.GetType().Name, request =>
                $"{request.ApiName} {Line(request.GetType())} {Reply(request.GetType()).Name}");
        var lines = File.ReadAllLines(Path.Combine(AppContext.BaseDirectory, "Wire", "catalogue.txt"));

        var wrong = lines.Where(line => line.StartsWith('/') ? requests.GetValueOrDefault(line.Split(' ', '(')[1]) != line
            : !wire.Exists(type => Line(type) == line)).ToList();

        Assert.True(wrong.Count == 0, string.Join('\n', wrong));
        Assert.Equal(lines.Count(line => line.StartsWith('/')), requests.Count);
    }

    static Type Reply(Type request) =>
        request.BaseType is { IsGenericType: true } typed ? typed.GenericTypeArguments[0] : Reply(request.BaseType!);

    static string Line(Type record)
    {
        var bases = new Stack<Type>();
        for (var part = record; part != null && part != typeof(ResponseParamBase); part = part.BaseType) bases.Push(part);
        var fields = bases.SelectMany(part => part.GetFields(BindingFlags.Public | BindingFlags.Instance | BindingFlags.DeclaredOnly));
        return $"{record.Name}({string.Join(", ", fields.Select(field => $"{Name(field.FieldType)} {field.Name}"))})";
    }

    static string Name(Type type) => type.IsGenericType ? Name(type.GenericTypeArguments[0]) + "[]" : Type.GetTypeCode(type) switch
    {
        TypeCode.Int32 when !type.IsEnum => "int",
        TypeCode.Int64 => "long",
        TypeCode.UInt32 => "uint",
        TypeCode.Single => "float",
        TypeCode.Boolean => "bool",
        TypeCode.String => "string",
        _ => type.Name,
    };
}
