/*
 * Warns of an assignment whose two sides are both tuples written out, such as (a, b) = (1, 2).
 * Look is called for each simple assignment and lets two kinds pass: those where a later value
 * reads an earlier target, and expression-bodied constructors that store only their own
 * parameters. Taking a method's result apart is not reported, since its right side is no tuple
 * expression.
 */
using System.Collections.Immutable;
using System.Linq;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp;
using Microsoft.CodeAnalysis.CSharp.Syntax;
using Microsoft.CodeAnalysis.Diagnostics;

namespace Qov.Generator;

/// <summary>Several assignments in one line only where lines of their own would do something else: a swap.</summary>
[DiagnosticAnalyzer(LanguageNames.CSharp)]
public sealed class TupleRule : DiagnosticAnalyzer
{
    static readonly DiagnosticDescriptor rule = new("QOV01", "Assignments have lines of their own",
        "Give each of these assignments a line of its own: a tuple only swaps, or takes a result apart (docs/code.md)",
        "House", DiagnosticSeverity.Warning, isEnabledByDefault: true);

    public override ImmutableArray<DiagnosticDescriptor> SupportedDiagnostics => [rule];

    public override void Initialize(AnalysisContext context)
    {
        context.ConfigureGeneratedCodeAnalysis(GeneratedCodeAnalysisFlags.None);
        // Look may run on several threads at once, so it and its helpers must keep no state
        // between calls.
        context.EnableConcurrentExecution();
        context.RegisterSyntaxNodeAction(Look, SyntaxKind.SimpleAssignmentExpression);
    }

    static void Look(SyntaxNodeAnalysisContext context)
    {
        if (context.Node is AssignmentExpressionSyntax { Left: TupleExpressionSyntax targets, Right: TupleExpressionSyntax values } line
            && !NeedsWhatWas(targets, values) && !KeepsWhatIsGiven(line, values))
            context.ReportDiagnostic(Diagnostic.Create(rule, line.GetLocation()));
    }

    /// <summary>A later value is made of what an earlier target was until now.</summary>
    static bool NeedsWhatWas(TupleExpressionSyntax targets, TupleExpressionSyntax values)
    {
        // Starts at 1, as nothing is assigned before the first value. In (a, b) = (b, a) the
        // second value reads a, which lines of their own would already have overwritten.
        for (int i = 1; i < values.Arguments.Count; i++)
            if (targets.Arguments.Take(i).Any(target => Reads(values.Arguments[i], target.Expression)))
                return true;
        return false;

        // A name after a dot is a member of something else: x.a does not count as reading a target
        // a.
        static bool Reads(ArgumentSyntax value, ExpressionSyntax target) =>
            value.DescendantNodes().Any(part =>
                SyntaxFactory.AreEquivalent(part, target) && !(part.Parent is MemberAccessExpressionSyntax of && of.Name == part));
    }

    /// <summary>A constructor that does nothing else.</summary>
    static bool KeepsWhatIsGiven(AssignmentExpressionSyntax line, TupleExpressionSyntax values) =>
        line.Parent is ArrowExpressionClauseSyntax { Parent: ConstructorDeclarationSyntax made }
        && values.Arguments.All(value => made.ParameterList.Parameters.Any(given => given.Identifier.Text == value.Expression.ToString()));
}
