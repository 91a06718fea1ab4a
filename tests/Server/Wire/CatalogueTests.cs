/*
 * Compares the records in the code, by reflection, with an agreed list in a text file. Line writes
 * a record the way the list does, with the help of Name, and Reply finds what answers a request.
 * Differences are gathered first and reported together, so one run shows them all.
 */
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
        // ApiName belongs to an instance, so one of each request is made, which takes a
        // constructor without parameters. Two requests of the same name would throw in
        // ToDictionary.
        var requests = wire.Where(type => type.IsSubclassOf(typeof(RequestParamBase)))
            .Select(type => (RequestParamBase)Activator.CreateInstance(type)!)
            .ToDictionary(request => request.GetType().Name, request =>
                $"{request.ApiName} {Line(request.GetType())} {Reply(request.GetType()).Name}");
        var lines = File.ReadAllLines(Path.Combine(AppContext.BaseDirectory, "Wire", "catalogue.txt"));

        var records = wire.ToLookup(static type => type.Name, Line); // some are called alike, inside others
        List<string> told = [];
        foreach (string line in lines)
        {
            // Cut at blanks and brackets, "/path Name(..." has its name second and "Name(..." has
            // it first.
            string name = line.Split(' ', '(')[line.StartsWith('/') ? 1 : 0];
            var found = line.StartsWith('/') ? requests.Where(request => request.Key == name).Select(static request => request.Value)
                : records[name];
            // The whole line must match, so a field that is renamed, moved or given another type
            // is reported too. A name that isn't found gives an empty sequence, not an exception.
            if (!found.Contains(line))
                told.Add($"agreed: {line}\nfound:  {found.FirstOrDefault() ?? "nothing of this name"}");
        }
        // The loop went from the list to the code; this goes the other way and finds requests that
        // the list doesn't name.
        var agreed = lines.Where(static line => line.StartsWith('/')).Select(static line => line.Split(' ', '(')[1]).ToHashSet();
        told.AddRange(requests.Where(request => !agreed.Contains(request.Key)).Select(static request => $"new:    {request.Value}"));

        Assert.True(told.Count == 0, $"""
            {string.Join('\n', told)}

            Clients and servers of other makes hold to tests/Server/Wire/catalogue.txt. If the change is meant, write there what was found,
            or add what is new; else give the record back the fields that were agreed.
            """);
    }

    /// <summary>
    /// Climbs until a generic base is met, whose first type argument is the reply. A request
    /// without such a base would end in a null.
    /// </summary>
    static Type Reply(Type request) =>
        request.BaseType is { IsGenericType: true } typed ? typed.GenericTypeArguments[0] : Reply(request.BaseType!);

    static string Line(Type record)
    {
        var bases = new Stack<Type>();
        // A stack gives back last what came first, so the fields of a base stand before those of
        // what derives from it. Stopping at ResponseParamBase leaves the common fields out.
        for (var part = record; part != null && part != typeof(ResponseParamBase); part = part.BaseType) bases.Push(part);
        // DeclaredOnly is needed because each type on the way adds its own fields; without it
        // inherited ones would appear several times.
        var fields = bases.SelectMany(part => part.GetFields(BindingFlags.Public | BindingFlags.Instance | BindingFlags.DeclaredOnly));
        return $"{record.Name}({string.Join(", ", fields.Select(field => $"{Name(field.FieldType)} {field.Name}"))})";
    }

    /// <summary>
    /// A list of int becomes "int[]". An enum has the type code of the number beneath it, so the
    /// guard on Int32 sends it on to the last branch, which gives its own name.
    /// </summary>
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
