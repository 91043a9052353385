// The picture on its way to the screen: edges are smoothed, then the whole is graded.
uniform sampler2D Source;
uniform vec4 Grade, Shadows, SunTint;

#vertex
out vec2 uv, away;
out float side;
void vertex() {
  uv = coordinate;
  vec2 sky = normalize(vec2(_GSkyFwd.x, max(.25, abs(_GSkyFwd.z))));                // the corner from which the sky shines
  side = dot(uv - .5, sky)*.7 + .5;
  away = (uv - vec2(.5 + .45*sign(sky.x)*min(1., abs(sky.x)*1.5), 1.05))*vec2(1., .8);
  gl_Position = vec4(position.xy, 0., 1.);
}

#fragment
in vec2 uv, away;
in float side;
float light(ivec2 at) { return dot(texelFetch(Source, at, 0).rgb, vec3(.3, .55, .15)); }

void fragment() {
  ivec2 size = textureSize(Source, 0), here = ivec2(uv*vec2(size)), low = max(here - 1, ivec2(0)), high = min(here + 1, size - 1);
  vec3 colour = texelFetch(Source, here, 0).rgb;
  float m = dot(colour, vec3(.3, .55, .15));
  float a = light(low), b = light(ivec2(high.x, low.y)), c = light(ivec2(low.x, high.y)), d = light(high);
  float lo = min(m, min(min(a, b), min(c, d))), hi = max(m, max(max(a, b), max(c, d)));
  // Two places are mixed along an edge, none elsewhere, one where fewer pixels are stretched: a loop is left early, an if is not.
  float places = float(size.x != int(_GScreen.x));
  vec2 e = vec2(0.);
  if (hi - lo > max(.04, .1*hi)) {
    e = vec2(c + d - a - b, a + c - b - d);
    e = clamp(e / (min(abs(e.x), abs(e.y)) + max(.03*(a + b + c + d), .008)), -6., 6.) * (.3 + .6*_GFXMeshEdge_Soft_Value.x) / vec2(size);
    places = 2.;
  }
  if (places > 0.) colour = vec3(0.);
  for (float i = places; i > 0.; i--) { colour += textureLod(Source, uv + e, 0.).rgb / places; e = -e; }
#ifdef EDGES
  if (places > 1.) {
    float over = m - .25*(a + b + c + d), edge = clamp(abs(over)*4., 0., 1.);      // above 0 on the light side of an edge
    vec4 own = over > 0. ? _GFXMeshEdgeRedColor : _GFXMeshEdgeGreenColor;
    colour = mix(mix(colour, own.rgb, own.a*edge), _GFXMeshEdgeBlueColor.rgb, _GFXMeshEdgeBlueColor.a*edge)
        + over*_GFXMeshEdge_Hard_Value.x;
  }
#endif
  vec3 k = mix(colour, colour*colour*(3. - 2.*colour), Grade.x) * _GB_ColorBrightness.x;
  float l = dot(k, vec3(.3, .55, .15));
  k = mix(vec3(l), k, Grade.y*(1. + _GB_ColorSaturation.x)) + Shadows.rgb*(1. - l)*(1. - l);
  k *= mix(2. - SunTint.rgb, SunTint.rgb, clamp(side, 0., 1.)) * (1. - Grade.z*dot(uv - .5, uv - .5));
  float g = max(0., 1. - length(away));
  k += vec3(.07, .045, .01)*g*g;
  float grain = fract(52.9829189*fract(dot(gl_FragCoord.xy, vec2(.06711056, .00583715))));      // else the quiet sky has stripes
  pixel = vec4(k + (grain - .5)/255., 1.);
}
