using System.Collections.Immutable;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.Diagnostics;

namespace Qov.Generator;

/// <summary>An authored member gets its value from the scene, not from the constructor: the compiler needn't worry about null.</summary>
[DiagnosticAnalyzer(LanguageNames.CSharp)]
public sealed class AuthoredSuppressor : DiagnosticSuppressor
{
    static readonly SuppressionDescriptor fromScene = new("QOVS01", "CS8618", "A scene file gives the value");

    public override ImmutableArray<SuppressionDescriptor> SupportedSuppressions => [fromScene];

    public override void ReportSuppressions(SuppressionAnalysisContext context)
    {
        foreach (var diagnostic in context.ReportedDiagnostics)
        {
            // With a constructor in the code the complaint stands there, and names the member beside it.
            var place = diagnostic.AdditionalLocations.Count > 0 ? diagnostic.AdditionalLocations[0] : diagnostic.Location;
            if (place.SourceTree is not { } tree)
                continue;
            var node = tree.GetRoot(context.CancellationToken).FindNode(place.SourceSpan);
            if (context.GetSemanticModel(tree).GetDeclaredSymbol(node, context.CancellationToken) is { } member
                && (AuthoredType.HasMark(member, "AuthoredAttribute") || member.ContainingType is { } type
                    && AuthoredType.HasMark(type, "AuthoredAttribute")))
                context.ReportSuppression(Suppression.Create(fromScene, diagnostic));
        }
    }
}
