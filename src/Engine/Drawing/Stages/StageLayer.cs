/*
 * Converts one layer from canvas coordinates, where Y points down, to stage units around the given
 * origin, where Y points up. The constructor does this once and checks the values; `At` then
 * combines the fixed centre with the looping curves.
 */
using System.Numerics;

namespace Vantorial.Engine;

/// <summary>A layer of a stage.</summary>
public sealed class StageLayer
{
    private readonly Vector2 _middle, _pivot;
    private readonly Curve? _turn, _moveX, _moveY;
    private readonly float _loop;

    public string Name { get; }
    public Picture Picture { get; }
    public float Depth { get; }

    /// <summary>Whether the layer is part of the ground.</summary>
    public bool IsFlat { get; }

    /// <summary>
    /// Both movement curves come from the same keys, so X stands for both.
    /// </summary>
    public bool Moves => _turn is not null || _moveX is not null;

    internal int Order { get; }

    /// <summary>
    /// `StageData` numbers the layers up to the last ground layer negatively: if that is the third,
    /// they get -3, -2 and -1, and later ones 0.
    /// </summary>
    internal bool IsBehindFigures => Order < 0;

    internal StageLayer(StageFile.Layer file, Picture picture, Vector2 origin, int order)
    {
        if (file.Box is not [var left, var top, var width, var height]) throw new FormatException($"the layer {file.Name} needs a box of four numbers");
        Name = file.Name;
        Picture = picture;
        Depth = file.Depth;
        IsFlat = file.Flat;
        Order = order;
        _loop = file.Loop;
        _middle = FromCanvas(left + width / 2, top + height / 2);
        _pivot = file.Pivot is [var x, var y] ? FromCanvas(x, y) : _middle;
        // `At` takes the time modulo the loop, which has no usable result for 0.
        if (file.Loop <= 0 && (file.Turn ?? file.Move) is not null) throw new FormatException($"the layer {file.Name} moves, but has no loop");
        _turn = FigureAnimation.ReadCurve(file.Name, file.Turn, 0, 1, -1);
        _moveX = FigureAnimation.ReadCurve(file.Name, file.Move, 0, 2);
        _moveY = FigureAnimation.ReadCurve(file.Name, file.Move, 1, 2, -1);

        Vector2 FromCanvas(float x, float y) => new(x - origin.X, origin.Y - y);
    }

    /// <summary>Returns the centre of the picture at that time, on the plane of the figures, and its rotation.</summary>
    public (Vector2 Place, float Turn) At(double time)
    {
        if (!Moves) return (_middle, 0);
        var moment = (float)(time % _loop);
        var turn = _turn?.At(moment) ?? 0;
        // Without a pivot of its own, the arm is zero and the picture turns in place.
        var arm = Vector2.Transform(_middle - _pivot, Matrix3x2.CreateRotation(float.DegreesToRadians(turn)));
        return (_pivot + arm + new Vector2(_moveX?.At(moment) ?? 0, _moveY?.At(moment) ?? 0), turn);
    }
}
