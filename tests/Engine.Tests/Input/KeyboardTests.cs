using Vantorial.Engine.Tests.Layout;

namespace Vantorial.Engine.Tests.Input;

public sealed class KeyboardTests : IDisposable
{
    private readonly Page _page = new();
    private readonly Field _field;

    public KeyboardTests() => _field = _page.Add(100, 50).Add<Field>();

    private World World => _page.World;

    [Fact]
    public void Keys_and_text_go_to_the_field_with_the_focus_and_to_nobody_else()
    {
        World.Type("lost");
        World.Keyboard.Focus(_field);
        World.Type("é");
        World.Type(Key.Enter);
        Assert.Equal("é[Enter]", _field.Heard);
    }

    [Fact]
    public void The_player_goes_back_with_Escape_unless_a_field_had_a_use_for_it()
    {
        World.Keyboard.Focus(_field);
        World.Type(Key.Escape);
        Assert.False(World.Keyboard.BackReleased);
        World.Keyboard.Focus(null);
        World.Type(Key.Escape);
        Assert.True(World.Keyboard.BackReleased);
        World.Run();
        Assert.False(World.Keyboard.BackReleased);
        World.Pointer.Enabled = false;
        World.Type(Key.Escape);
        Assert.False(World.Keyboard.BackReleased);
    }

    [Theory]
    [InlineData("touched beside")]
    [InlineData("hidden")]
    [InlineData("other program")]
    public void A_field_hears_that_it_lost_the_focus(string why)
    {
        World.Keyboard.Focus(_field);
        World.Tap(_field.Object);
        Assert.Equal("", _field.Heard);
        switch (why)
        {
            case "touched beside": World.Tap(System.Numerics.Vector2.One); break;
            case "hidden": _field.Object.Active = false; World.Run(); break;
            case "other program": World.Pointer.Push(new InputEvent.WindowFocus(Gained: false)); World.Run(); break;
        }
        Assert.Equal("(lost)", _field.Heard);
        Assert.Equal(why != "other program", World.Screen.HasFocus);
        Assert.Null(World.Keyboard.Focused);
    }

    public void Dispose() => _page.Dispose();

    private sealed class Field : Component, IKeyHandler, ITouchTarget
    {
        public string Heard { get; private set; } = "";
        public bool Touchable => true;

        public void OnKey(InputEvent.KeyPressed key) => Heard += $"[{key.Key}]";
        public void OnText(string text) => Heard += text;
        public void OnFocusLost() => Heard += "(lost)";
    }
}
