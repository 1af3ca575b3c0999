namespace Vantorial.Engine;

public enum LayoutSize { Min, Preferred, Flexible }
