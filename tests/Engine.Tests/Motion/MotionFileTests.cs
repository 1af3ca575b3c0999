/*
 * Tests motion content read from files: XML for clips and animators, JSON and SVG for figures.
 * Each test writes its files into a temporary folder, to which the constructor points the world's
 * Assets, and then loads them or has ContentCheck collect their errors. The constructor also
 * registers this namespace, so that an element named Greeting finds the class below.
 */
namespace Vantorial.Engine.Tests.Motion;

/// <summary>A behaviour that files can use.</summary>
public sealed class Greeting : StateBehaviour
{
    [Set] public string Word { get; set; } = "";
    /// <summary>
    /// Copies the word from the file to the object's tag, where a test can see that the attribute
    /// was set before the state was entered.
    /// </summary>
    public override void Enter(Animator animator, AnimatorState state) => animator.Object.Tag = Word;
}

public sealed class MotionFileTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("motion").FullName;
    private readonly MotionWorld _game = new();
    private readonly Assets _assets;

    public MotionFileTests()
    {
        _assets = _game.World.Service<Assets>();
        _assets.Folder = _folder;
        _game.World.Service<TypeRegistry>().Add(typeof(Greeting).Assembly, "Vantorial.Engine.Tests.Motion");
    }

    public void Dispose()
    {
        // The world goes first, since its assets read from the folder that is deleted next.
        _game.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    private void Write(string path, string text)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.Combine(_folder, path))!);
        File.WriteAllText(Path.Combine(_folder, path), text);
    }

    [Fact]
    public void An_animator_file_defines_states_and_transitions()
    {
        // The length of 3 outlasts the last key at 1, so the clip must report 3. The value "golden
        // brown" shows that a switched text may contain spaces.
        Write("clips/sway.xml", """
            <Clip loops="true" length="3">
              <Move field="leaf/Transform.rotation.z" keys="0 0 linear, 1 90"/>
              <Switch field="leaf/Object.tag" keys="0 green, 0.5 golden brown"/>
            </Clip>
            """);
        // The transition needs both conditions; wind starts at 2, so fell alone decides. XML
        // requires the escaped form of < inside an attribute, but not of >.
        Write("animators/tree.xml", """
            <Animator>
              <Trigger name="fell"/><Float name="wind" start="2"/>
              <State name="standing" clip="clips/sway"><Go to="lying" when="fell, wind > 1"/></State>
              <State name="lying" tag="down"><Move field="Transform.scale.y" keys="0 1, 0.5 0.1"/><Greeting word="timber"/></State>
              <Anywhere><Go to="standing" when="wind &lt; 0"/></Anywhere>
            </Animator>
            """);
        var tree = _game.Object("tree");
        var leaf = _game.Object("leaf", tree);
        var animator = tree.Add(new Animator { Graph = _assets.Get<AnimatorGraph>("animators/tree") });
        _game.Run(0.6);
        Assert.Equal(54, leaf.Transform.Turn, 0.1f);
        Assert.Equal(("golden brown", 3), (leaf.Tag, animator.State()!.Clip!.Length));
        animator.SetTrigger("fell");
        _game.Run(1);
        // The tag of the state and the tag of the object are separate: "down" comes from the
        // file's State, "timber" from Greeting. The scale keeps its last key, 0.1, after 0.5
        // seconds.
        Assert.Equal(("down", "timber", 0.1f), (animator.State()!.Tag, tree.Tag, tree.Transform.LocalScale.Y));
        Assert.Empty(_game.Complaints);
    }

    [Fact]
    public void All_errors_in_a_motion_file_are_reported_with_their_lines()
    {
        Write("clips/odd.xml", """
            <Clip>
              <Move field="Transform.positon" keys="0 0"/>
              <Move field="Trnsform.position" keys="0 0"/>
              <Move field="Transform.position.x" keys="0 0 slowly"/>
              <Move field="Image.picture" keys="0 0"/>
              <Call at="1"/>
              <Sing/>
            </Clip>
            """);
        // The missing state b is not expected among the problems here, just the unknown behaviour.
        // The next file has the bad transition as its sole error to get it reported.
        Write("animators/lost.xml", """
            <Animator>
              <State name="a"><Go to="b"/><Greting/></State>
            </Animator>
            """);
        Write("animators/nowhere.xml", """<Animator><State name="a"><Go to="b"/></State></Animator>""");
        Write("figures/heroes/blob/figure.json", """{"bones": [], "parts": []}""");
        Write("figures/heroes/blob/figure.svg", "<svg/>");
        var problems = ContentCheck.ReadAssets(_assets).Select(problem => problem.ToString()).ToList();
        string[] expected =
        [
            "animators/lost.xml:2: there is no state behaviour Greting; did you mean Greeting?",
            "animators/nowhere.xml:1: from a, a transition leads to b, which is not there",
            "clips/odd.xml:2: Transform has no field \"positon\"; did you mean position?",
            "clips/odd.xml:3: there is no component Trnsform; did you mean Transform?",
            "clips/odd.xml:4: keys=\"0 0 slowly\": \"slowly\" is not a way between keys; there are linear, in, out, inOut, backIn, backOut, step",
            "clips/odd.xml:5: Image.picture holds no numbers; <Switch> writes it",
            "clips/odd.xml:6: Call needs message",
            "clips/odd.xml:7: a clip has Move, Switch and Call, no Sing",
        ];
        Assert.Equal(expected, problems[..^1]);
        // The figure's problem comes last and is checked loosely: it has to name the missing
        // "animations", whatever the rest of the text says.
        Assert.Contains("animations", problems[^1]);
    }
}
