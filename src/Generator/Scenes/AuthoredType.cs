/*
 * Reads from Roslyn symbols what the marks of Qov.Engine say about a class. The constructor of
 * AuthoredType passes once over the members that the class itself declares and sorts them into
 * Members, Operations and Renewed; inherited ones are not among them. The static tests, such as
 * Inherits and HasMark, also serve callers that hold only a symbol. AuthoredMember wraps one field
 * or property and decides from its type, mark and initializer whether a scene must give it.
 */
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp;
using Microsoft.CodeAnalysis.CSharp.Syntax;

namespace Qov.Generator;

/// <summary>What a class says of itself by its marks.</summary>
sealed class AuthoredType
{
    const string Engine = "Qov.Engine.";

    /// <summary>
    /// Names start with global::, so they hold in any namespace; keywords are escaped, and int
    /// stands for System.Int32.
    /// </summary>
    public static readonly SymbolDisplayFormat FullName = SymbolDisplayFormat.FullyQualifiedFormat
        .WithMiscellaneousOptions(SymbolDisplayMiscellaneousOptions.EscapeKeywordIdentifiers | SymbolDisplayMiscellaneousOptions.UseSpecialTypes);

    public AuthoredType(INamedTypeSymbol type)
    {
        Type = type;
        IsComponent = Inherits(type, "Component");
        // Inherits starts at the type itself, so the base class has to be ruled out by name.
        IsAction = Inherits(type, "StateAction") && type.Name != "StateAction";
        // A mark on the class takes in its open members; a closed one still needs a mark of its
        // own.
        bool all = HasMark(type, "AuthoredAttribute");
        foreach (var member in type.GetMembers())
        {
            if (member is IMethodSymbol { MethodKind: MethodKind.Ordinary } operation && HasMark(operation, "CallableAttribute"))
                Operations.Add(operation);
            else if (!member.IsStatic && member is IFieldSymbol or IPropertySymbol && !member.IsImplicitlyDeclared
                && (HasMark(member, "AuthoredAttribute") || all && IsOpen(member)))
                Members.Add(new AuthoredMember(member));
            // Marks play no part here, and private fields count too. An auto-property shows up
            // through its backing field, which is implicitly declared, so the property's name is
            // noted instead; one with init or without a setter is left out. The else belongs to
            // the inner if.
            if (IsAction && member is IFieldSymbol { IsStatic: false, IsConst: false, IsReadOnly: false } state)
                if (!state.IsImplicitlyDeclared)
                    Renewed.Add(state.Name);
                else if (state.AssociatedSymbol is IPropertySymbol { SetMethod.IsInitOnly: false } property)
                    Renewed.Add(property.Name);
        }
    }

    public INamedTypeSymbol Type { get; }
    public bool IsComponent { get; }

    /// <summary>An action of a state machine.</summary>
    public bool IsAction { get; }

    /// <summary>What such an action has to take over to be as it was written: all fields that aren't read-only.</summary>
    public List<string> Renewed { get; } = [];

    /// <summary>
    /// A marked class counts even if it has no open member of its own.
    /// </summary>
    public bool HasMembers => Members.Count > 0 || HasMark(Type, "AuthoredAttribute");
    public List<AuthoredMember> Members { get; } = [];
    public List<IMethodSymbol> Operations { get; } = [];

    /// <summary>How many classes lie below it: makes the numbers of its members differ from theirs.</summary>
    public int Depth
    {
        get
        {
            // Object counts too: a class directly under it has depth 1, the next one 2.
            int depth = 0;
            for (var type = Type.BaseType; type is not null; type = type.BaseType)
                depth++;
            return depth;
        }
    }

    /// <summary>The generated register can write <c>new X()</c>.</summary>
    public bool CanBeMade
    {
        get
        {
            // Each enclosing type must be reachable as well: a public class inside a private one
            // can't be named from elsewhere.
            for (var type = Type; type is not null; type = type.ContainingType)
                if (type.IsFileLocal
                    || type.DeclaredAccessibility
                        is not (Accessibility.Public or Accessibility.Internal or Accessibility.ProtectedOrInternal))
                    return false;
            // A class without a written constructor passes, since its implicit one is among
            // InstanceConstructors.
            return !Type.IsAbstract && !Type.IsGenericType && Type.ContainingType is not { IsGenericType: true }
                && Type.InstanceConstructors.Any(static maker =>
                maker.Parameters.Length == 0
                    && maker.DeclaredAccessibility is Accessibility.Public or Accessibility.Internal or Accessibility.ProtectedOrInternal);
        }
    }

    /// <summary>A class or struct whose members a scene file gives, but no component.</summary>
    public static bool IsRecord(ITypeSymbol type)
    {
        if (type is not INamedTypeSymbol named || Inherits(named, "EngineObject"))
            return false;
        // The original definition is where a constructed generic has its marks. Bases are searched
        // too, so an unmarked subclass of a record is a record.
        for (INamedTypeSymbol? part = named.OriginalDefinition; part is not null; part = part.BaseType?.OriginalDefinition)
            if (HasMark(part, "AuthoredAttribute") || part.GetMembers().Any(static member => HasMark(member, "AuthoredAttribute")))
                return true;
        return false;
    }

    public static bool Inherits(ITypeSymbol type, string engineClass)
    {
        // The short name is compared first, which spares building the full name where it can't
        // match.
        for (ITypeSymbol? part = type; part is not null; part = part.BaseType)
            if (part.Name == engineClass && part.ToDisplayString() == Engine + engineClass)
                return true;
        return false;
    }

    public static bool HasMark(ISymbol symbol, string name) => Mark(symbol, name) is not null;

    /// <summary>
    /// Finds only marks set on the symbol itself, not those of a base; an attribute of the same
    /// name from another namespace is passed over.
    /// </summary>
    public static AttributeData? Mark(ISymbol symbol, string name)
    {
        foreach (var mark in symbol.GetAttributes())
            if (mark.AttributeClass?.Name == name && mark.AttributeClass.ToDisplayString() == Engine + name)
                return mark;
        return null;
    }

    public static bool IsPartial(INamedTypeSymbol type)
    {
        // C# lets a part be added only if the type and all that enclose it are partial. A type
        // without source has no declaration to look at and gives false.
        for (var outer = type; outer is not null; outer = outer.ContainingType)
            if (!outer.DeclaringSyntaxReferences.Any(static part =>
                part.GetSyntax() is TypeDeclarationSyntax declaration && declaration.Modifiers.Any(SyntaxKind.PartialKeyword)))
                return false;
        return true;
    }

    /// <summary>
    /// Open means that it can still be assigned after construction. Only the member's own
    /// accessibility is checked, so a public property with a private setter passes.
    /// </summary>
    static bool IsOpen(ISymbol member) => member.DeclaredAccessibility is Accessibility.Public or Accessibility.Internal
        && member is IFieldSymbol { IsReadOnly: false, IsConst: false } or IPropertySymbol
        {
            SetMethod: { IsInitOnly: false },
            IsIndexer: false
        };
}

/// <summary>A field or property that a scene file gives.</summary>
sealed class AuthoredMember(ISymbol symbol)
{
    public ISymbol Symbol => symbol;
    public string Name => symbol.Name;
    /// <summary>
    /// The cast relies on being given only fields and properties, as the constructor of
    /// AuthoredType does.
    /// </summary>
    public ITypeSymbol Type => symbol is IFieldSymbol plain ? plain.Type : ((IPropertySymbol)symbol).Type;

    /// <summary>
    /// A setter of any accessibility will do, but a property needs a getter too.
    /// </summary>
    public bool IsSettable =>
        symbol is IFieldSymbol { IsReadOnly: false } or IPropertySymbol { SetMethod: { IsInitOnly: false }, GetMethod: not null };

    /// <summary>The scene must give it: nothing else does.</summary>
    public bool IsNeeded
    {
        get
        {
            // False and null are valid starts, so neither a bool nor a nullable is demanded.
            if (Type.SpecialType == SpecialType.System_Boolean || Type.NullableAnnotation == NullableAnnotation.Annotated)
                return false;
            if (AuthoredType.Mark(symbol, "AuthoredAttribute") is { } mark)
                foreach (var named in mark.NamedArguments)
                    if (named.Key == "Optional" && named.Value.Value is true)
                        return false;
            if (symbol is IPropertySymbol && Type.IsValueType)
                return false; // starts at 0, as properties of widgets do; a controller's number stands in a field
            // A field written as Foo a; or Foo a = null!; is needed, while Foo a = new(); is not.
            // A property with an expression body has no accessor list, so the comparison with true
            // fails and it isn't needed.
            return symbol.DeclaringSyntaxReferences.Select(static part => part.GetSyntax()).All(static part => part switch
            {
                VariableDeclaratorSyntax plain => plain.Initializer is null || IsNothing(plain.Initializer.Value),
                // Accessors with a body take their value from elsewhere, which has its own start.
                PropertyDeclarationSyntax property => property.Initializer is null
                    ? property.AccessorList?.Accessors.All(static accessor => accessor.Body is null
                        && accessor.ExpressionBody is null) == true
                    : IsNothing(property.Initializer.Value),
                _ => false,
            });
        }
    }

    /// <summary><c>null!</c> only calms the compiler.</summary>
    static bool IsNothing(ExpressionSyntax value) =>
        value is PostfixUnaryExpressionSyntax
        {
            // Any literal before the exclamation mark matches, so default! counts as nothing too.
            RawKind: (int)SyntaxKind.SuppressNullableWarningExpression,
            Operand: LiteralExpressionSyntax
        };
}
