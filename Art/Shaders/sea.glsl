// The sea of fog: heaps whose light is painted in steps like everything else, calm at the cliffs, so that they melt in.
vec3 fogColour(vec3 p, float light) {
  vec3 f = mix(_GFogShade.rgb, mix(_GFogA.rgb, _GFogB.rgb, smoothstep(-8., 16., p.z*.5 - p.x)), light);
  return f*f;
}

#vertex
uniform vec4 Heaped;
out vec3 shade, bright;
out float heap, calm;
void vertex() {
  vec3 p = world(position), n = turned(normal);
  p.xz += vec2(.35*sin(_GTime.x*.11 + p.z*.21), .25*sin(_GTime.x*.08 + p.x*.17));
  heap = clamp(dot(n, normalize(vec3(_GSun.x, .6, .35)))*1.1 - .25, 0., 1.) * (.35 + .65*coordinate.x/1.4);
  calm = (1. - Heaped.x) * (1. - smoothstep(0., 3., length(max(abs(p.xz - _GPlace.xy) - _GPlace.zw, 0.))));
  shade = fogColour(p, 0.);
  bright = fogColour(p, 1.);
  place(p);
}

#fragment
in vec3 shade, bright;
in float heap, calm;
void fragment() {
  float l = .28*smoothstep(.12, .24, heap) + .34*smoothstep(.34, .48, heap) + .3*smoothstep(.6, .74, heap);
  l = mix(mix(l, heap, .35), .62, calm);
  pixel = vec4(sqrt(mix(shade, bright, l)), 1.);
}
