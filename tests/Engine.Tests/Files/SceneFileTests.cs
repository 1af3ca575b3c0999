using System.Numerics;

namespace Vantorial.Engine.Tests.Files;

/// <summary>A component with members of all kinds that scene files can set.</summary>
public sealed class Sample : Component
{
    [Set] public required string Text { get; set; }
    [Set] public int Number { get; set; } = 7;
    [Set] public Color Tint { get; set; }
    [Set] public List<float> Steps { get; set; } = [];
    [Set] public Axis Way { get; set; }
    [Set] public Sample? Friend { get; set; }
    [Set] public List<Sample> Friends { get; set; } = [];
    [Set] public EventList OnRing { get; set; } = new();
    [Set] public List<SampleRow> Rows { get; set; } = [];

    public string Heard = "";

    public void Hear(string what) => Heard += what;
    public void Count(int number) => Number += number;
}

[Owned]
public sealed class SampleRow
{
    [Set] public string Name { get; set; } = "";
    [Set] public Sample? Target { get; set; }
}

public sealed class Extra : Component
{
    [Set] public float Speed { get; set; }

    public void Hear(float seconds, bool loops = false) => Speed += seconds;
}

public sealed class SceneFileTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("scenes").FullName;
    private readonly World _world = new(new ManualTime());

    public SceneFileTests()
    {
        _world.Service<Assets>().Folder = _folder;
        _world.Service<TypeRegistry>().Add(typeof(Sample).Assembly, "Vantorial.Engine.Tests.Files");
    }

    public void Dispose()
    {
        _world.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    private void Write(string path, string text)
    {
        var full = Path.Combine(_folder, path);
        Directory.CreateDirectory(Path.GetDirectoryName(full)!);
        File.WriteAllText(full, text);
    }

    private Scene Load(string body, string attributes = "")
    {
        Write("scenes/Test.xml", $"<Scene name=\"Test\" {attributes}>\n{body}\n</Scene>");
        return _world.Load("Test");
    }

    private IEnumerable<string> Problems(string body, string attributes = "")
    {
        var error = Assert.Throws<BrokenFileException>(() => Load(body, attributes));
        return error.Problems.Select(problem => problem.ToString());
    }

    [Fact]
    public void A_scene_file_creates_the_described_tree()
    {
        var scene = Load("""
            <Object id="list" layer="3" tag="rows">
              <Sample id="a" text="first" number="5" tint="#ff0000" steps="1 2.5" way="vertical" friend="b" friends="b, a">
                <and.Extra speed="2"/>
                <rows><SampleRow name="one" target="b.Sample"/><SampleRow name="two"/></rows>
              </Sample>
              <Sample id="b" text="second" active="false" onRing="a.Hear; a.Hear you"/>
            </Object>
            """, "controller=\"Sample\" text=\"whole\" friend=\"a\"");
        var (a, b) = (scene.Find("a")!.Need<Sample>(), scene.Find("b")!.Need<Sample>());
        Assert.Equal((5, new Color(1, 0, 0), Axis.Vertical, 2f), (a.Number, a.Tint, a.Way, a.Get<Extra>()!.Speed));
        Assert.Equal([1, 2.5f], a.Steps);
        Assert.Same(b, a.Friend);
        Assert.Equal([b, a], a.Friends);
        Assert.Equal([("one", b), ("two", null)], a.Rows.Select(row => (row.Name, row.Target)));
        Assert.Equal((3, 7, false), (a.Object.Layer, b.Number, b.Object.Active));
        b.OnRing.Invoke();
        Assert.Equal("you", a.Heard);
        Assert.Same(a, scene.Find("Test")!.Need<Sample>().Friend);
    }

    [Theory]
    [InlineData("", 0, 0, 320, 692)]
    [InlineData("fill=\"0 56 10 96\"", 0, 56, 310, 540)]
    [InlineData("dock=\"bottom\" size=\"44\"", 0, 648, 320, 44)]
    [InlineData("dock=\"left\" fill=\"8\" size=\"44\"", 8, 8, 44, 676)]
    [InlineData("at=\"10 20\" size=\"30 40\"", 10, 20, 30, 40)]
    [InlineData("anchor=\"bottom right\" at=\"10 20\" size=\"30 40\"", 280, 632, 30, 40)]
    [InlineData("anchor=\"center\" at=\"5 6\" size=\"20\" pivot=\"0 0\"", 155, 342, 20, 20)]
    [InlineData("at=\"10 20\" size=\"* 40\"", 10, 20, 300, 40)]
    public void Layout_attributes_position_the_object(string attributes, float left, float top, float width, float height)
    {
        _world.Screen.Width = 640;
        _world.Screen.Height = 1384;
        var scene = Load($"<Object id=\"it\" {attributes}/>");
        _world.Step();
        var page = scene.Find("page")!.Rect;
        var rect = scene.Find("it")!.Rect;
        var corner = rect.ToSpaceOf(page, new(rect.Box.Left, rect.Box.Top, 0));
        Assert.Equal(new Vector2(left, top), new(MathF.Round(corner.X - page.Box.Left, 2), MathF.Round(page.Box.Top - corner.Y, 2)));
        Assert.Equal(new Vector2(width, height), rect.Size);
    }

    [Fact]
    public void Templates_take_parameters_overrides_and_children()
    {
        Write("templates/ui/button.xml", """
            <Template>
              <Param name="text"/>
              <Param name="icon" default=""/>
              <Sample text="{text}" friend="label">
                <Sample id="label" text="label of {text}" number="{icon}"/>
                <Sample id="icon" text="icon" when="{icon}"/>
                <Object id="inside" slot="true"/>
              </Sample>
            </Template>
            """);
        Write("templates/ui/big.xml", """<Template><Param name="text"/><Use template="ui/button" text="BIG {text} {{price}}" number="9"/></Template>""");
        var scene = Load("""
            <Use template="ui/button" id="one" text="go" label.number="3"><Sample id="guest" text="{0}" friend="one"/></Use>
            <Use template="ui/big" id="two" text="stop" icon="5" label.tint="#ff0000"/>
            <Sample text="outside" friend="two/label"/>
            """);
        var (one, two) = (scene.Find("one")!.Need<Sample>(), scene.Find("two")!.Need<Sample>());
        Assert.Equal(("go", "label of go", 3), (one.Text, one.Friend!.Text, one.Friend.Number));
        Assert.Equal(("BIG stop {price}", 9, 5, new Color(1, 0, 0)), (two.Text, two.Number, two.Friend!.Number, two.Friend.Tint));
        Assert.NotSame(one.Friend, two.Friend);
        Assert.Null(one.Object.Find("icon"));
        Assert.Same(one, scene.Find("one/inside/guest")!.Need<Sample>().Friend);
        Assert.Same(two.Friend, scene.Find("Test")!.Children[2].Need<Sample>().Friend);

        var button = scene.Root.Make("ui/button");
        Assert.Equal("label of ", button.Need<Sample>().Friend!.Text);
        Assert.Equal("BIG  {price}", _world.Service<Assets>().Get<ObjectTemplate>("templates/ui/big").Make(scene.Root).Need<Sample>().Text);
    }

    [Fact]
    public void Templates_load_their_pictures_before_the_first_object_is_made()
    {
        Write("pictures/star.svg", """<svg xmlns="http://www.w3.org/2000/svg" width="4" height="4"/>""");
        Write("templates/badge.xml", """<Template><Object><Object><Image id="star" picture="pictures/star"/></Object></Object></Template>""");
        var assets = _world.Service<Assets>();
        var template = assets.Get<ObjectTemplate>("templates/badge");
        Directory.Delete(Path.Combine(_folder, "pictures"), recursive: true);
        Assert.Same(template.Assets.Single(), template.Make(_world.PersistentScene.Root).Find("star")!.Need<Image>().Picture);
    }

    [Fact]
    public void References_reach_template_content_through_the_id_of_the_use()
    {
        Write("templates/frame.xml", """<Template><Object><Sample id="part" text="inside"/></Object></Template>""");
        var scene = Load("""<Use template="frame" id="frame"><and.Sample text="outside" friend="self/part"/></Use>""");
        Assert.Equal("inside", scene.Find("frame")!.Need<Sample>().Friend!.Text);
    }

    [Fact]
    public void A_reference_into_a_template_without_the_use_id_suggests_the_path()
    {
        Write("templates/frame.xml", """<Template><Object><Sample id="part" text="inside"/></Object></Template>""");
        var problem = Assert.Single(Problems("""<Use template="frame"/><Sample text="x" friend="part"/>"""));
        Assert.Contains("write \"ID/part\"", problem);
    }

    [Fact]
    public void Errors_in_a_template_name_the_files_that_use_it()
    {
        Write("templates/inner.xml", """<Template><Sample text="x"/></Template>""");
        Write("templates/outer.xml", """<Template><Use template="inner"/></Template>""");
        Assert.EndsWith("(used in templates/outer.xml:1, scenes/Test.xml:2)", Assert.Single(Problems("""<Use template="outer" onRing="nobody.Hear"/>""")));
    }

    [Fact]
    public void Colours_can_have_names()
    {
        Write("colors.xml", """<Colors><Color name="cream" value="#fff0d0"/></Colors>""");
        Assert.Equal(Color.Parse("#fff0d0"), Load("""<Sample text="x" tint="cream"/>""").Find("Sample")!.Need<Sample>().Tint);
    }

    [Fact]
    public void The_content_check_finds_errors_in_the_list_of_colours()
    {
        Write("colors.xml", """
            <Colors>
              <Color name="cream" value="#fff0d0"/>
              <Color name="cream" value="#ffffff"/>
              <Color name="mint" value="green"/>
            </Colors>
            """);
        Assert.Equal(["colors.xml:3", "colors.xml:4"], ContentCheck.Run(_world).Select(problem => $"{problem.File}:{problem.Line}"));
    }

    [Fact]
    public void All_errors_are_reported_together_with_their_lines()
    {
        Write("colors.xml", """<Colors><Color name="cream" value="#fff0d0"/></Colors>""");
        Write("templates/loop.xml", """<Template><Use template="loop"/></Template>""");
        var problems = Problems("""
            <Sampel text="x"/>
            <Sample text="x" numbr="5" number="five" way="up" tint="crem"/>
            <Sample id="a"/>
            <Sample id="a" text="x" friend="c" onRing="a.Sing"/>
            <Sample text="x" friend="a.Extra" onRing="a.Count much"/>
            <Extra speed="1"><and.Sample text="x" rows="1" size="5"/></Extra>
            <Use template="lop"/>
            <Use template="loop"/>
            <Object dock="top"/>
            """, "controller=\"Sampl\"");
        Assert.Equal(
            [
                "scenes/Test.xml:1: there is no component Sampl; did you mean Sample?",
                "scenes/Test.xml:8: there is no template lop; did you mean loop?",
                "templates/loop.xml:1: the template loop uses itself: loop > loop (used in scenes/Test.xml:9)",
                "scenes/Test.xml:2: there is no component Sampel; did you mean Sample?",
                "scenes/Test.xml:3: Sample has no field \"numbr\"; did you mean number?",
                "scenes/Test.xml:3: number=\"five\": The input string 'five' was not in a correct format.",
                "scenes/Test.xml:3: way=\"up\": there are Horizontal, Vertical",
                "scenes/Test.xml:3: tint=\"crem\": there is no such colour; write #rrggbb, #rrggbbaa or a name from colors.xml; did you mean cream?",
                "scenes/Test.xml:4: Sample needs text",
                "scenes/Test.xml:5: there are two objects with the id a; the other stands in line 4",
                "scenes/Test.xml:7: rows is not a value for an attribute; write it as an element <rows>",
                "scenes/Test.xml:7: \"size\" belongs to the object: write it at the element around this one",
                "scenes/Test.xml:10: dock=\"Top\" needs a size: how high it is",
                "scenes/Test.xml:5: friend: there is no object \"c\"",
                "scenes/Test.xml:5: \"a.Sing\": no component on \"a\" has a method Sing",
                "scenes/Test.xml:6: friend: Extra is not a Sample",
                "scenes/Test.xml:6: \"a.Count much\": Count takes a value of the type Int32",
            ], problems);
    }

    [Fact]
    public void The_content_check_finds_runtime_errors()
    {
        Write("clips/wave.xml", """
            <Clip>
              <Move field="hand/Transform.turn" keys="0 0, 1 30"/><Call at="1" message="Hear" object="ear"/>
              <Call at="1" message="Hear"/><Call at="1" message="PlaySound" value="sounds/nothing" object="hand"/>
            </Clip>
            """);
        Write("machines/door.xml", """<Machine><State name="shut"><Activate on="handle"/><Activate on="$guest"/></State></Machine>""");
        Write("scenes/Test.xml", """
            <Scene name="Test">
              <ClipPlayer id="arm" clip="clips/wave"><SoundSource id="hand"/></ClipPlayer>
              <Machine graph="machines/door"/>
              <Image picture="clips"/>
            </Scene>
            """);
        Assert.Equal(
            [
                "scenes/Test.xml:2: the clip wave calls Hear on ear, but there is no such object below it",
                "scenes/Test.xml:2: the clip wave has an invalid call: no component on \"arm\" has a method Hear",
                "scenes/Test.xml:2: the clip wave has an invalid call: PlaySound takes a value of the type SoundClip",
                "scenes/Test.xml:3: Activate in the state shut finds no object \"handle\" below this one",
                "scenes/Test.xml:4: there is no picture content/clips.svg or .png",
            ], _world.Service<SceneFiles>().Check().Select(problem => problem.ToString()));
    }

    [Fact]
    public void No_component_member_is_named_like_an_object_attribute()
    {
        var taken = new TypeRegistry().AllOf(typeof(Component)).Where(type => !type.IsAssignableTo(typeof(Transform)))
            .SelectMany(type => TypeTable.Of(type).Members.Where(member => BlueprintReader.ObjectWords.Contains(member.Name)),
                (type, member) => $"{type.Name}.{member.Name}");
        Assert.Empty(taken);
    }

    [Fact]
    public void Methods_with_further_parameters_are_called_only_if_there_is_no_other()
    {
        Write("machines/hear.xml", "<Machine><State name=\"a\"><Call operation=\"Hear\" with=\"me \"/></State></Machine>");
        var root = Load("""
            <Extra id="alone"/>
            <Extra id="both"><and.Sample text="" onRing="self.Hear you; alone.Hear 2"/><and.Machine graph="machines/hear"/></Extra>
            """).Root;
        var both = root.Find("both")!;
        both.Need<Sample>().OnRing.Invoke();
        Assert.Equal(("me you", 0, 2), (both.Need<Sample>().Heard, both.Need<Extra>().Speed, root.Find("alone")!.Need<Extra>().Speed));
    }

    [Fact]
    public void Files_that_make_too_many_nested_elements_are_refused()
    {
        const int levels = 400;
        for (var i = 0; i < levels; i++) Write($"templates/t{i}.xml", $"<Template><Object><Use template=\"t{i + 1}\"/></Object></Template>");
        Write($"templates/t{levels}.xml", "<Template><Object/></Template>");
        Assert.Contains("templates/t", Assert.Throws<BrokenFileException>(() => Load("<Use template=\"t0\"/>")).Message);
        var nested = string.Concat(Enumerable.Repeat("<Object>", levels)) + string.Concat(Enumerable.Repeat("</Object>", levels));
        Assert.StartsWith("scenes/Test.xml:", Assert.Throws<BrokenFileException>(() => Load(nested)).Message);
    }

    [Fact]
    public void A_template_whose_machine_creates_it_again_is_an_error()
    {
        Exception? found = null;
        _world.Failed = (error, _) => found = error;
        Write("machines/again.xml", "<Machine><State name=\"a\"><Spawn template=\"again\"/></State></Machine>");
        Write("templates/again.xml", "<Template><Object><and.Machine graph=\"machines/again\"/></Object></Template>");
        Load("<Use template=\"again\"/>");
        Assert.StartsWith("templates/again.xml:1:", found?.Message);
    }
}
