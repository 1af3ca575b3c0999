namespace Vantorial.Engine;

public enum Edge { Left, Right, Top, Bottom }
