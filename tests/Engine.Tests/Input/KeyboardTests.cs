using Vantorial.Engine.Tests.Layout;

namespace Vantorial.Engine.Tests.Input;

public sealed class KeyboardTests : IDisposable
{
    private readonly Page _page = new();
    private readonly Field _field;

    public KeyboardTests() => _field = _page.Add(100, 50).Add<Field>();

    private World World => _page.World;

    [Fact]
    public void Only_the_focused_component_receives_keys_and_text()
    {
        World.Type("lost");
        World.Keyboard.Focus(_field);
        World.Type("é");
        World.Type(Key.Enter);
        Assert.Equal("é[Enter]", _field.Heard);
    }

    [Fact]
    public void Escape_is_the_back_key_unless_a_field_uses_it()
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

    [Fact]
    public void Enter_is_for_dialogs_unless_a_field_uses_it_and_counts_once_while_it_is_held()
    {
        World.Keyboard.Focus(_field);
        Press();
        Assert.False(World.Keyboard.EnterPressed);
        // The field ends editing, and the key is still down.
        World.Keyboard.Focus(null);
        Press();
        Assert.False(World.Keyboard.EnterPressed);
        World.Pointer.Push(new InputEvent.KeyReleased(Key.Enter));
        Press();
        Assert.True(World.Keyboard.EnterPressed);
        Press();
        Assert.False(World.Keyboard.EnterPressed);

        void Press()
        {
            World.Pointer.Push(new InputEvent.KeyPressed(Key.Enter, Shift: false, Control: false));
            World.Run();
        }
    }

    [Theory]
    [InlineData("touched beside")]
    [InlineData("hidden")]
    public void A_component_is_notified_when_it_loses_the_focus(string why)
    {
        World.Keyboard.Focus(_field);
        World.Tap(_field.Object);
        Assert.Equal("", _field.Heard);
        switch (why)
        {
            case "touched beside": World.Tap(System.Numerics.Vector2.One); break;
            case "hidden": _field.Object.Active = false; World.Run(); break;
        }
        Assert.Equal("(lost)", _field.Heard);
        Assert.Null(World.Keyboard.Focused);
    }

    [Fact]
    public void Players_write_on_after_a_look_at_another_program()
    {
        World.Keyboard.Focus(_field);
        World.Type("code: ");
        World.Pointer.Push(new InputEvent.WindowFocus(Gained: false));
        World.Run();
        Assert.False(World.Screen.HasFocus);
        World.Pointer.Push(new InputEvent.WindowFocus(Gained: true));
        World.Type("7");
        Assert.Equal("code: 7", _field.Heard);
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
