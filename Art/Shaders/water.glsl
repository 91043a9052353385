// Half seen through, with a moving net of light, and foam at the banks (coordinate.x is 1 there; y is 1 where it is deep). Lava is
// drawn by the same text.
#include mist

#vertex
out vec3 at, shadowAt, sky, air;
out float shore, depth, left;
void vertex() {
  at = world(position);
  shore = coordinate.x;
  depth = coordinate.y;
  vec4 s = vec4(at, 1.);
  shadowAt = vec3(dot(_GSunMatrix0, s), dot(_GSunMatrix1, s), dot(_GSunMatrix2, s))*.5 + .5;
  place(at);
  sky = ramp(_GFXB_RampTexture, inWindow(gl_Position));
  left = fogs(at, sky, air);
}

#fragment
uniform sampler2DShadow _GShadowMap;
uniform sampler2D _GWTexture, _GWRTexture, _GWDepthTexture;
in vec3 at, shadowAt, sky, air;
in float shore, depth, left;

// one layer of what floats: xy its size, z how fine, w how much of it is seen; its way, speed, and how it is shaken
float layer(vec4 size, vec4 way, float t) {
  vec2 p = at.xz*size.xy*size.z*4.5 + way.xy*way.z*t*.5;
  p += way.w*.6*sin(at.zx*_GWF_Dissort_UV.xy*_GWF_Dissort_UV.z + t*_GWF_Dissort_UV.w*8.);
  return size.w*sin(p.x)*sin(p.y);
}

void fragment() {
  float t = _GTime.x*_GWTimeScale.x*2.;
  vec2 p = (at.xz + _GWWorldOffsetDir.xy*t*.03)*_GWWorldTiling.xy*5./_GWWorldScale.x;
  float a = sin(p.x*3.3*_GWTilingA.x + 1.3*sin(p.y*2.1*_GWTilingA.y + t*.7*_GWOffsetDirA.y) + t*.5*_GWOffsetDirA.x);
  float b = sin(p.y*3.9*_GWTilingB.y + 1.2*sin(p.x*2.7*_GWTilingB.x - t*.6*_GWOffsetDirB.x) - t*.4*_GWOffsetDirB.y);
  float sun = max(texture(_GShadowMap, clamp(shadowAt + vec3(a, b, 0.)*.004, 0., 1.)), 1. - _GDynShadow.x);
  float bank = clamp(pow(shore, .018/max(.001, _Global_AFXBlit_BlurAmount_G.x)) + _GWUVBorderOffset.x, 0., 1.),
      net = 1. - smoothstep(.05, .2, abs(a + b)*.5);
  float floats = .05*(layer(_GWF_Size_UV_R, _GWF_Direction_UV_R, t) + layer(_GWF_Size_UV_G, _GWF_Direction_UV_G, t)
      + layer(_GWF_Size_UV_B, _GWF_Direction_UV_B, t));
  float foam = smoothstep(.80, .86, bank + floats)*_GWF_Multiply.x;
  vec3 c = ramp(_GWTexture, bank*_GWRampMultiply.x), shine = ramp(_GWRTexture, bank);
  float deep = clamp(pow(depth, _Global_AFXBlit_BlurAmount_B.x/.0225)*_GWDepthMultiply.x, 0., 1.);
  deep = clamp((deep - .5)*.1/max(.001, _Global_AFXBlit_BlurAmount_A.x) + .5, 0., 1.);           // how soft its border is
  c *= ramp(_GWDepthTexture, 1. - deep);
  vec3 colour = c*c + shine*shine*_GWReflectionVal.x*(net*(.1 + .5*sun) + .28*sun) + _GWF_FoamColor.rgb*_GWF_FoamColor.rgb*.5*foam;
  colour = sqrt(colour*left + air);
  float solid = mix(1., mix(.86, .7, bank) - 2.*_GW_GroundPush.x, left);
#ifdef FOG_OF_WAR
  float clear = texture(_GFogOfWarTex, inPlace(at)).g;
  colour = covered(colour, at, sky);
  solid = mix(1., solid, clear);
#endif
  pixel = vec4(colour, clamp(solid, .15, 1.));
}
