// What the ground of a place wears, drawn once from above: layer upon layer, each darkens it or makes it lighter where it is.
uniform sampler2D Source;

#vertex
out vec2 uv;
void vertex() { uv = coordinate; gl_Position = vec4(position.xy, 0., 1.); }

#fragment
in vec2 uv;
void fragment() {
  vec2 p = uv/_GUVW.xz - _GUVWOffset.xz;
  vec3 colour = vec3(1.);
  for (float i = 0.; i < _GWTAFrameCount.x; i++) {
    vec2 part = fract((p + _GWTAWorldOffset.xy*i)/(mod(i, 2.) < 1. ? _GWTAWorldScale.x : _GWTADynamicWorldScale.x));
    vec4 layer = texture(Source, (vec2(mod(i, _GWTARowCount.x), floor(i/_GWTARowCount.x))
        + mix(_GWTAUVRectCorrection.xy, 1. - _GWTAUVRectCorrection.xy, part))*_GWTAUVRect.xy);
    colour *= mix(vec3(1.), layer.rgb*2., layer.a);
  }
  pixel = vec4(colour*.5, 1.);
}
