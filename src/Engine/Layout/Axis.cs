namespace Vantorial.Engine;

public enum Axis { Horizontal, Vertical }
