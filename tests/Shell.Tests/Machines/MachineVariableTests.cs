using System.Numerics;
using QV.Config;
using Vantorial.Engine;

namespace QV.Tests.Machines;

public sealed class MachineVariableTests : TestWorld
{
    private readonly Machine _machine;

    public MachineVariableTests() => _machine = Make("machine");

    private static Machine Make(string name) => new SceneObject(name).Add(new Machine { Graph = new() { States = [new() { Name = "idle" }] } });

    public static TheoryData<object, VariableKind, object> Values => new()
    {
        { true, VariableKind.Bool, true },
        { 1.5f, VariableKind.Float, 1.5f },
        { 0.1, VariableKind.Float, 0.1f },
        { (1L << 32) + 5, VariableKind.Int, 5 },
        { new Vector3(1, 2, 3), VariableKind.Vector3, new Vector3(1, 2, 3) },
        { "text", VariableKind.Text, "text" },
        { LocalizedString.CreateString("Fire"), VariableKind.Text, "Fire" },
    };

    [Theory]
    [MemberData(nameof(Values))]
    public void The_type_of_a_variable_depends_on_its_value(object value, VariableKind kind, object stored)
    {
        _machine.SetMachineVar("it", value);
        _machine.SetMachineVar("it", value);
        var variable = Assert.Single(_machine.Variables.All);
        Assert.Equal((kind, stored), (variable.Kind, _machine.GetMachineVar("it")));
    }

    [Fact]
    public void Unsupported_values_are_ignored()
    {
        Assert.Throws<NotImplementedException>(() => _machine.SetMachineVar("it", Vector2.One));
        Assert.Throws<ArgumentNullException>(() => _machine.SetMachineVar("it", null!));
        Assert.Empty(_machine.Variables.All);
        Assert.Null(_machine.GetMachineVar("it"));
    }

    [Fact]
    public void A_value_is_copied_to_a_variable_of_the_same_kind_only()
    {
        var other = Make("other");
        other.SetMachineVar("power", 7);
        _machine.CopyMachineVar(other, "power");
        Assert.Null(_machine.GetMachineVar("power"));

        _machine.SetMachineVar("power", 1f);
        _machine.CopyMachineVar(other, "power");
        Assert.Equal(1f, _machine.GetMachineVar("power"));
        Assert.StartsWith("Error: Type mismatch attempting to copy variable power from other to ", Assert.Single(Lines));

        other.SetMachineVar("name", "moth");
        _machine.SetMachineVar("name", "");
        _machine.CopyMachineVar(other, "name");
        Assert.Equal("moth", _machine.GetMachineVar("name"));
    }

    [Fact]
    public void A_bound_variable_is_shared_with_the_machine()
    {
        MachineVariable<int>? score = null;
        Assert.True(_machine.BindMachineVar(ref score, "score"));
        score!.Value = 9;
        Assert.Equal(9, _machine.GetMachineVar("score"));
    }
}
