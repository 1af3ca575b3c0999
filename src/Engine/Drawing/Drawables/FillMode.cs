namespace Vantorial.Engine;

public enum FillMode { All, FromLeft, FromRight, FromBottom, FromTop, Clockwise, CounterClockwise }
