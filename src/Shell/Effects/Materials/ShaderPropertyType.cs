namespace QV;

public enum ShaderPropertyType { Color, Float, Int, Matrix, Tex, TexOffset, TexScale, Vector }
