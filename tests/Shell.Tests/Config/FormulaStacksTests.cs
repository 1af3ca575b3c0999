/*
 * Checks that routines which take turns each see their own pushed formula values, although they
 * share one context. FormulaStacks, set as the state of the world's routines, keeps their stacks
 * apart, while PushForAll reaches all of them. Pass pushes a value and runs Read, which notes it
 * in each frame.
 */
using System.Collections;
using QV.Config;
using Vantorial.Engine;

namespace QV.Tests;

public class FormulaStacksTests : TestWorld
{
    private sealed class Runner : Component;

    private readonly SharedExpressionContext _formulas = new();
    private readonly List<string> _read = [];

    private double Attack => _formulas[ExprOp.ATK];

    [Fact]
    public void Interleaved_routines_use_their_own_formula_contexts()
    {
        World.Routines.State = new FormulaStacks(_formulas);
        var runner = new SceneObject("runner", World.PersistentScene.Root).Add<Runner>();
        var battle = _formulas.PushForAll(new TempContext(_formulas, ExprOp.WAVE, 2));

        using (_formulas.Push(ExprOp.ATK, 1))
        {
            runner.StartRoutine(Pass("a", 10, 3));
            runner.StartRoutine(Pass("b", 20, 2));
            // Both routines have run up to their first pause, and the caller still sees its own
            // value.
            Assert.Equal(1, Attack);
        }
        // Started outside the using block, so 0 lies beneath its own value, not 1.
        var stopped = runner.StartRoutine(Pass("c", 30, 9));
        Frames(2);
        // Stopping runs the finally block at once, so "c after 0" comes before the end of a.
        stopped.Stop();
        Frames(3);

        // a and b end with 1, the value at their start, although the caller's block is long over.
        Assert.Equal(["a10", "b20", "c30", "a10", "b20", "c30", "a10", "b after 1", "c30", "c after 0", "a after 1"], _read);
        Assert.Equal(0, Attack);
        Assert.Equal(2, _formulas[ExprOp.WAVE]);
        battle.Dispose();
        Assert.Equal(0, _formulas[ExprOp.WAVE]);
    }

    /// <summary>The nested routine starts with the stack of its caller.</summary>
    private IEnumerator Pass(string name, double attack, int frames)
    {
        try
        {
            using (_formulas.Push(ExprOp.ATK, attack)) yield return Read(name, frames);
        }
        finally { _read.Add($"{name} after {Attack}"); }
    }

    private IEnumerator Read(string name, int frames)
    {
        Assert.Equal(2, _formulas[ExprOp.WAVE]);
        for (; frames > 0; frames--)
        {
            _read.Add(name + Attack);
            yield return null;
        }
    }
}
