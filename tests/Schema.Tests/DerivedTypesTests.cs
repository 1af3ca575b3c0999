using QV;

namespace Vantorial.Schema.Tests;

public class DerivedTypesTests
{
    private abstract class Shape;

    private class Curve<T> : Shape;

    private sealed class Circle : Curve<int>;

    private sealed class Other;

    [Fact]
    public void Classes_are_found_through_generic_ones_but_abstract_and_other_classes_are_not() =>
        Assert.Equal([typeof(Curve<>), typeof(Circle)], DerivedTypes.Find(typeof(Shape).Assembly, typeof(Shape)));

    [Fact]
    public void Bases_can_be_in_another_assembly() =>
        Assert.Equal([typeof(OwnError)], DerivedTypes.Find(typeof(OwnError).Assembly, typeof(ArithmeticException)));

    private sealed class OwnError : OverflowException;
}
