/*
 * Runs the schema generator in memory on small thrift files and checks its error messages, its
 * generated code and its caching. Driver creates a generator driver for some files, and Run
 * executes it on an empty compilation. A driver doesn't change: Run and ReplaceAdditionalText
 * return a new one that carries the cached results, so the tests for later edits have to continue
 * with the returned driver.
 */
using System.Collections.Immutable;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp;
using Microsoft.CodeAnalysis.Text;
using Vantorial.Schema.Generator;

namespace Vantorial.Schema.Tests;

public sealed class SchemaGeneratorTests
{
    /// <summary>
    /// Exists only in memory. The path is made from the name, so an include of "common.thrift"
    /// finds the file named "common", and diagnostics can be compared with a fixed path.
    /// </summary>
    private sealed class SchemaFile(string name, string text) : AdditionalText
    {
        public override string Path => $"/game/schema/{name}.thrift";
        public override SourceText GetText(CancellationToken cancel = default) => SourceText.From(text);
    }

    /// <summary>
    /// Point is not marked with (value) and can't be a key, which one of the error cases relies on.
    /// Path is an alias for a list, so a file using it depends on this one for the type of its
    /// member.
    /// </summary>
    private static readonly SchemaFile Common =
        new("common",
            "namespace csharp QV\nenum Colour { Red = 1 }\nstruct Point { 1: required i32 x }\nstruct Spot { 1: required i32 x } (value)\n"
                + "typedef list<Point> Path");

    private static GeneratorDriver Run(GeneratorDriver driver) => driver.RunGenerators(CSharpCompilation.Create("Game"));

    /// <summary>
    /// Tracking of steps has to be switched on here, because the caching test reads the reason of
    /// each output from it.
    /// </summary>
    private static GeneratorDriver Driver(params ImmutableArray<AdditionalText> files) =>
        CSharpGeneratorDriver.Create([new SchemaGenerator().AsSourceGenerator()], files, driverOptions: new(default, trackIncrementalGeneratorSteps: true));

    /// <summary>
    /// The definition starts on the third line, after the namespace and the include, so 3 is the
    /// default. Where a definition has two lines and the second causes the conflict, 4 is expected.
    /// In the enum, Green follows Red = 1 and gets 2 implicitly, which collides with Blue.
    /// </summary>
    [Theory]
    [InlineData("struct A { 1: required Poitn at }", "there is no type Poitn; is its file included?")]
    [InlineData("struct A { 1: optional common.Colour c = common.Colour.Blue }", "QV.Colour has no value Blue")]
    [InlineData("struct A { 1: optional i32 x\n 1: optional i32 y }", "A has two fields with the id 1: x and y; the next free id is 2", 4)]
    [InlineData("struct A { 1: optional i32 value\n 2: optional i32 Value }", "A has two members Value", 4)]
    [InlineData("struct A { 1: optional i32 a }", "the member A can't be named like its record; give it a name with (member = \"…\")")]
    [InlineData("enum A { Red = 1, Green, Blue = 2 }", "A has values with the same number 2: Green and Blue")]
    [InlineData("struct A { optional i32 b }", "a field of A has no id")]
    [InlineData("struct A { 1: optional map<common.Point, i32> b }",
        "QV.Point can't be a key before it is marked with (value), so that equal ones are the same key")]
    [InlineData("struct A { 1: optional list<i32 b }", "expected \">\", not \"b\"")]
    [InlineData("struct A { 1: required string b (secert) }", "(secert) means nothing here; there are member, secret")]
    [InlineData("record A { }", "\"record\" is not the start of a definition; expected struct, union, exception, enum, const, typedef, include or namespace")]
    public void Errors_are_reported_with_file_and_line(string definition, string message, int line = 3)
    {
        var file = new SchemaFile("faulty", $"namespace csharp QV\ninclude \"common.thrift\"\n{definition}");
        // One mistake must give exactly one message, without further ones caused by it.
        var problem = Assert.Single(Run(Driver(Common, file)).GetRunResult().Diagnostics);
        Assert.Equal(message, problem.GetMessage());
        Assert.Equal("/game/schema/faulty.thrift", problem.Location.GetLineSpan().Path);
        // Roslyn counts lines from 0, the expected numbers from 1.
        Assert.Equal(line, problem.Location.GetLineSpan().StartLinePosition.Line + 1);
        Assert.Equal(DiagnosticSeverity.Error, problem.Severity);
    }

    [Fact]
    public void Errors_disappear_after_a_fix_in_another_file()
    {
        // This file stays the same throughout. Its error depends on the contents of the other
        // file, so a cached result of this one must not hide the fix.
        var user = new SchemaFile("user", "namespace csharp QV\ninclude \"shapes.thrift\"\nstruct A { 1: required shapes.Circle b }");
        var empty = new SchemaFile("shapes", "namespace csharp QV");
        var driver = Run(Driver(user, empty));
        Assert.Single(driver.GetRunResult().Diagnostics);
        // The old text is found by its instance, so the same object must be passed as was given to
        // the driver.
        driver = Run(driver.ReplaceAdditionalText(empty, new SchemaFile("shapes", "namespace csharp QV\nstruct Circle {}")));
        Assert.Empty(driver.GetRunResult().Diagnostics);
    }

    /// <summary>The schema is large, so a new field must only regenerate its own file.</summary>
    [Fact]
    public void A_changed_file_does_not_regenerate_others()
    {
        var user = new SchemaFile("user", "namespace csharp QV\ninclude \"common.thrift\"\nstruct A { 1: required common.Path way }");
        var driver = Run(Driver(Common, user));
        // The alias from the included file must have been resolved to a list of points, which
        // shows that the first run really used both files.
        Assert.Contains("List<global::QV.Point> Way", driver.GetRunResult().GeneratedTrees.Single(tree => tree.FilePath.EndsWith("user.g.cs")).ToString());

        driver = Run(driver.ReplaceAdditionalText(user, new SchemaFile("user", "namespace csharp QV\nstruct A { 1: required i32 size }")));
        // Results has one element for the single generator. Its output steps are flattened into
        // single outputs, each with the reason why it was or wasn't produced again.
        var written = driver.GetRunResult().Results[0].TrackedOutputSteps.SelectMany(step => step.Value).SelectMany(step => step.Outputs);
        // Cached and Unchanged mean that an output was kept. Only the output of the edited file
        // may have another reason; a second one would mean that the common file was generated
        // again.
        Assert.Single(written, output => output.Reason is not (IncrementalStepRunReason.Cached or IncrementalStepRunReason.Unchanged));
    }
}
